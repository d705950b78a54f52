namespace Pembra;

/// <summary>How far a monster has come towards its next level.</summary>
public class MonsterLevelUpItem : Component
{
    public Image MonsterImage = null!;
    public ProgressBar LevelUpProgress = null!;

    public void Setup(MonsterLevelUpInfo info) =>
        LevelUpProgress.ProgressBarValue = (float)info.LevelUp.RelativeToOriginLevelExp / Math.Max(1, info.LevelUp.NewLevelExp);
}
