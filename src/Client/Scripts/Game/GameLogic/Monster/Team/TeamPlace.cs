namespace Pembra;

/// <summary>One place of a team page: a card, and a plus while it is the next one to fill.</summary>
public class TeamPlace : ClickCell
{
    public SceneObject PlusImg = null!;

    public void Show(MonsterModel? monster, bool canEdit, bool isNext)
    {
        setData(monster);
        CanRaycast = canEdit;
        PlusImg.SetActive(canEdit && isNext);
    }

    /// <summary>Greets the monster who has just taken it.</summary>
    public void Bounce() => Node.TweenScale(1, 0.35f).From(0.7f).Eased(Ease.OutBack);
}
