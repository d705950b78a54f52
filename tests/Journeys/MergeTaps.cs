using Pembra.Bench;

namespace Pembra.Tests;

/// <summary>The taps with which a player feeds a monster.</summary>
public static class MergeTaps
{
    /// <summary>
    /// From anywhere with the menu bar: feeds the card up to ten spare monsters and magas, as far as the coins go, and ends on the
    /// merge screen. False when there was nothing to feed it.
    /// </summary>
    public static bool MergeSpares(this Play play, string cardId, Func<MonsterModel, bool>? isSpare = null)
    {
        if (!play.Tap("monsterBtn").Tap("EnhanceTab").ChooseTarget(cardId).ChooseMaterials(isSpare)) return false;

        play.Tap("MergeBtn").AgreeToMerge().Tap("SkipBtn").Find<MergeResultScreen>();
        play.Tap("SkipAnimationBtn").Tap("MergeResultScreen/BackBtn").Find<MonsterMergeScreen>();
        return true;
    }

    public static Play ChooseTarget(this Play play, string cardId)
    {
        var picker = play.Tap("TargetCell").Step().Find<MonstersSelectView>();
        return play.TapCard(picker, MonsterCache.Get(cardId)!);
    }

    public static bool ChooseMaterials(this Play play, Func<MonsterModel, bool>? isSpare = null)
    {
        var screen = play.Tap("Material9").Step().Find<MaterialsSelectScreen>();
        var chosen = screen.SelectView.GetSelectResult();
        foreach (var monster in screen.SelectView.Listed.Where(isSpare ?? (_ => true)).Except(chosen.Values).ToList())
        {
            int cost = MergeResultModel.Gain(screen.SelectedTarget, [.. chosen.Values, monster]).Cost;
            if (chosen.Count < MergeRules.MaxMaterials && cost <= Player.Instance.Wallet.Coin) play.TapCard(screen.SelectView, monster);
        }
        play.Tap(chosen.Count > 0 ? "OkBtn" : "SceneTitleBar/BackBtn");
        return chosen.Count > 0;
    }

    /// <summary>Says yes to every warning, until the ceremony begins.</summary>
    public static Play AgreeToMerge(this Play play)
    {
        while (!play.Until(() => play.CanTap("SkipBtn") || Yes() != null).CanTap("SkipBtn")) play.Tap(Yes()!);
        return play;

        string? Yes() => Array.Find(["Continue", "OkBtn"], play.CanTap);
    }

    public static Play TapCard(this Play play, MonstersSelectView picker, MonsterModel monster)
    {
        string cell = $"MonsterList/Cell{picker.Listed.ToList().IndexOf(monster)}";
        for (int swipes = 0; swipes < 60 && !play.Step(2).CanTap(cell); swipes++)
            play.Swipe("MonsterList", 0, 200, seconds: 0.45f).Wait(1.5f);
        return play.Tap(cell);
    }
}
