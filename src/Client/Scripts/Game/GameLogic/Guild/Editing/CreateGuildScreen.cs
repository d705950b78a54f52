/*
 * Turns the shared guild form into the one that founds a guild. It starts from the default locale,
 * shows a summary in Confirm, and sends the request only once that is accepted; the answer arrives
 * in Founded.
 */
namespace Pembra;

public class CreateGuildScreen : GuildFormScreen
{
    public override void CreateChildren()
    {
        base.CreateChildren();
        Language = LocManager.DefaultLocale;
    }

    protected override void Confirm()
    {
        var summary = SceneObjectHelper.CreateUI<CreateGuildConfirmView>("UI/Guild/CreateGuildConfirmView")!;
        summary.setData(new(TypedName, CreateGuildEnounceInput.text, PublicToggle.IsOn, LanguageTxt.text));
        summary.AskedBy(this).Ask(() =>
            GuildManager.Instance.CreateGuild(TypedName, CreateGuildEnounceInput.text, PublicToggle.IsOn, Language, Founded));
    }

    void Founded(GameErrorCodes code, string? guildId)
    {
        GuildRefusals.Explain(code)?.SetButtonCallbacks(GuildScreen.ShowLobby);
        if (code == GameErrorCodes.GuildNameMustUnique && this.IsAlive()) ShowNameTaken();
        // Every refusal comes with a null id, so membership and coins change only once the guild
        // exists.
        if (guildId is null) return;

        Player.Instance.EnterGuild(guildId);
        Player.Instance.Wallet.Coin -= GameConst.GuildCreateCostCoin;
        GuildScreen.Show(0);
    }
}
