namespace Pembra;

public class WorldBossBattleEndDataModel
{
    public string BossId { get; set; } = "";
    public int BossLevel { get; set; }
    public long Damage { get; set; }

    /// <summary>From 0, like <see cref="NewRank"/>; below that the player had none.</summary>
    public int OldRank { get; set; }
    public int NewRank { get; set; }
    public bool NoCoolDown { get; set; }
}

/// <summary>What an attack on the world boss came to, and how it moved the player in the ranking.</summary>
public class WorldBossBattleEndView : FiguresEndView
{
    public Text BossLevelTxt = null!, BossLevelValue = null!, DamageTxt = null!, DamageValue = null!;
    public Text PlayerRankTxt = null!, PlayerRankValue = null!;

    protected override Text[][] Lines => [[BossLevelTxt, BossLevelValue], [DamageTxt, DamageValue], [PlayerRankTxt, PlayerRankValue]];

    public static WorldBossBattleEndView Show(WorldBossBattleEndDataModel model) =>
        PopupManager.Open<WorldBossBattleEndView>("UI/Battle/WorldBossBattleEndView", view =>
        {
            view.BossLevelValue.text = $"{model.BossLevel}";
            view.DamageValue.text = Numbers.Amount(model.Damage);
            string place = EventStateModel.PlaceText(model.NewRank);
            view.PlayerRankValue.text = model.OldRank < 0 ? place : $"{EventStateModel.PlaceText(model.OldRank)}→{place}";
            view.Setup(null);
        });
}
