/*
 * Shows a guild raid's two figures, damage dealt and what the boss has left, using the step chain
 * of FiguresEndView. Show writes both numbers before Setup starts that chain.
 */
namespace Pembra;

public class GuildRaidBattleEndDataModel
{
    public long Damage { get; set; }
    public long BossLeft { get; set; }
}

/// <summary>What the player's team took off the guild's boss, and what is left of it.</summary>
public class GuildRaidBattleEndView : FiguresEndView
{
    public Text DamageTxt = null!, DamageValue = null!, BossLeftTxt = null!, BossLeftHp = null!;

    /// <summary>
    /// Each inner array is one step: its label and value pop together, and a tap finishes that
    /// pair.
    /// </summary>
    protected override Text[][] Lines => [[DamageTxt, DamageValue], [BossLeftTxt, BossLeftHp]];

    public static GuildRaidBattleEndView Show(GuildRaidBattleEndDataModel model) =>
        PopupManager.Open<GuildRaidBattleEndView>("UI/Battle/GuildRaidBattleEndView", view =>
        {
            view.DamageValue.text = Numbers.Amount(model.Damage);
            view.BossLeftHp.text = Numbers.Amount(model.BossLeft);
            // There is no battle result here, so the base class runs with a null Model.
            view.Setup(null);
        });
}
