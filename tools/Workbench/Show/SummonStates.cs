/*
 * Shows the summon screen with its dialogs, its results and the animation for chosen monsters.
 * States of the screen start with OpenSummons; those of the animation go through Animate, which
 * creates the view itself. In both cases Summoned first grants the monsters on the server and
 * books them in the game, so that a result refers to cards the player owns.
 */
namespace Pembra.Bench;

/// <summary>The summon screens, and the animation for each rarity.</summary>
public static class SummonStates
{
    const string Animation = GachaAnimationView.TemplatePath;

    /// <summary>Goes straight to the summon screen, past its intro.</summary>
    public static Play OpenSummons(this Play play)
    {
        Game.ShowGacha();
        play.Find<GachaScreen>();
        return play.Wait(0.3f);
    }

    /// <summary>Skips the animation that is about to play, new monsters and all.</summary>
    public static Play SkipSummon(this Play play)
    {
        // One tap may only bring the animation to its next rest. The loop therefore taps, waits
        // until the view is gone or Idle, and taps again as long as it is alive.
        var view = play.Find<GachaAnimationView>();
        while (view.IsAlive()) play.Tap(view.SkipBtn.Node).Until(() => !view.IsAlive() || view.State == GachaAnimationView.AnimState.Idle);
        return play.Wait(0.4f);
    }

    [State("UI/Gacha/GachaScreen"), State("UI/Gacha/RareGachaItemRender")]
    static void Summons(Play play) => play.OpenSummons().Wait(2);

    [State("UI/Gacha/GachaScreen", "trades")]
    static void Trades(Play play) => play.OpenSummons().Tap("TradeTab");

    [State("UI/Gacha/GachaScrollTradeItemRender"), State("UI/Gacha/GachaScrollTradeSnapItemRender")]
    [State("UI/Gacha/GachaScrollTradeItemItemRender")]
    static void ItemTrades(Play play)
    {
        Trades(play);
        // The cells named above lie further down the list, so it is swiped four times, with a rest
        // after each for it to settle.
        for (int swipes = 0; swipes < 4; swipes++) play.Drag(new(0, -350), new(0, 600), 0.2f).Wait(0.5f);
    }

    [State("UI/Gacha/GachaRarityScreen")]
    static void Rates(Play play) => play.OpenSummons().Tap("CheckMoreBtn");

    [State("UI/Gacha/GachaEnsuranceInfoView")]
    static void Guarantee(Play play) => play.OpenSummons().Tap("MoreInfoBtn");

    /// <summary>
    /// The screen is opened before the ten monsters are granted, since C# evaluates the receiver of
    /// a call ahead of its arguments.
    /// </summary>
    [State("UI/Gacha/GachaResultScreen")]
    static void Result(Play play) => play.OpenSummons().Find<GachaScreen>()
        .popupResultScreen(Summoned(play, isRare: true, "1", "6", "2", "10", "40", "13", "25", "85", "27", "17"), isMulti: true);

    [State(Animation)]
    static void FiveStars(Play play) => Animate(play, "40", isRare: true);

    [State(Animation, "four")]
    static void FourStars(Play play) => Animate(play, "17", isRare: true);

    /// <summary>
    /// This part belongs to the four-star animation, so that is started and left to run for a
    /// second.
    /// </summary>
    [State("UI/Gacha/Parts/Climb")]
    static void FourthStar(Play play)
    {
        FourStars(play);
        play.Wait(1);
    }

    [State(Animation, "three")]
    static void ThreeStars(Play play) => Animate(play, "6", isRare: true);

    [State(Animation, "free")]
    static void TwoStars(Play play) => Animate(play, "4", isRare: false);

    /// <summary>
    /// The kind chosen decides which rarity is played.
    /// </summary>
    static void Animate(Play play, string kind, bool isRare)
    {
        var view = SceneObjectHelper.CreateUI<GachaAnimationView>(Animation)!;
        // The view has its data before it is put up. The callback does nothing, as no screen
        // follows the animation here.
        view.SetData(Summoned(play, isRare, kind), isRare, _ => { });
        PopupManager.AddDialog(view);
    }

    static GachaResultModel Summoned(Play play, bool isRare, params string[] kinds)
    {
        // The kinds become one grant: "6" and "2" give "monster_6[1];monster_2[1]".
        var change = play.Console.Grant(string.Join(';', kinds.Select(kind => $"monster_{kind}[1]")));
        // MonsterRewards takes the ids of the booked cards, monsters the kinds asked for.
        return new() { MonsterRewards = GachaCalls.Book(change).ConvertAll(card => card.Id), monsters = [.. kinds], isRareGacha = isRare };
    }
}
