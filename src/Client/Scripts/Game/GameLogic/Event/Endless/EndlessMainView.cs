/*
 * Shows the endless run's tab in one of two states, the main part with its terms and short ranking
 * or the full ranking. UpdateEndlessData fills the main part and stores the host screen, and
 * ShowFullRanking later needs that host for its back button. A click on a row in either list opens
 * that run's details.
 */
namespace Pembra;

/// <summary>The tab of the endless run: its terms and the best runs, or all of the ranking.</summary>
public class EndlessMainView : Component
{
    public SceneObject MainPart = null!, FullRankPart = null!;
    public Button AttackBtn = null!, MoreBtn = null!;
    public Text AttackTxt = null!, EnergyTxt = null!, HighestWaveTxt = null!, TipsTxt = null!;
    public BaseList RankList = null!, FullRankList = null!;

    RoutineEventScreen host = null!;

    protected override void Created()
    {
        // Stays hidden until a page with ranking rows arrives, by which time host is set.
        MoreBtn.Node.SetActive(false);
        AttackTxt.TweenAlpha(0.6f, 0.8f).Looped(Tween.Endless, LoopKind.Yoyo);
        AttackBtn.Click += StartEndlessBattle;
        MoreBtn.Click += ShowFullRanking;
        RankList.ItemClickedEvent += ShowRun;
        FullRankList.ItemClickedEvent += ShowRun;
    }

    public static EndlessMainView CreateView(SceneObject parent) => Template.Load("UI/Event/Routine/EndlessView").Instantiate<EndlessMainView>(parent);

    public void UpdateEndlessData(EndlessData endless, RoutineEventScreen screen)
    {
        var page = endless.data;
        host = screen;
        ShowMainView(true);
        EnergyTxt.text = $"{page.Cost}";
        HighestWaveTxt.text = $"{page.HighestWave}";
        // Passed as a function, so each evaluation reads GainedToday afresh and a change of day is
        // taken into account.
        TipsTxt.Follow(() => VLoc.T2("dialog", "endless_btn_tips_label2",
            "wnum", page.WaveOfReward, "num", page.EnergyOfReward, "energy", $"({endless.GainedToday}/{GameConst.EndlessGainMaxEnergy})"));
        // The pattern fails for null as well as for an empty list.
        MoreBtn.Node.SetActive(page.EndlessRankInfo is [_, ..]);
        RankList.SetListData(page.EndlessRankInfo ?? []);
    }

    public void ShowMainView(bool show)
    {
        MainPart.SetActive(show);
        FullRankPart.SetActive(!show);
    }

    static void ShowRun(ItemRender cell) => EndlessPlayerDetailDialog.Show(((EndlessRankItemRender)cell).Model);

    static void StartEndlessBattle()
    {
        var energy = Player.Instance.PlayerEnergyData;
        var manager = EndlessEventManager.Instance;
        // Energy at or above the limit stops the run outright. Reaching the daily gain limit
        // merely asks, and confirming starts the run all the same.
        if (energy.Available >= Player.Instance.GetEnergyNumLimit()) Notices.Closable("title_notice", "RPCError_11200", "btn_ok");
        else if (manager.IsGrainEnergyLimit())
            Notices.Closable("title_notice", "endless_dialy_energy_limit_label", "cancel_label", "confirm_label")
                .SetButtonCallbacks(null, manager.DoEndlessBattle);
        else manager.DoEndlessBattle();
    }

    void ShowFullRanking() => EndlessEventManager.LoadRanking(rows =>
    {
        // The answer can arrive after the tab has been destroyed.
        if (!this.IsAlive()) return;
        host.ShowBackBtn(true);
        ShowMainView(false);
        FullRankList.SetListData(rows);
    });
}
