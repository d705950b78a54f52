using Pembra.Bench;

namespace Pembra.Tests;

public sealed class PickerJourney
{
    // After the starters 1 to 3 (three stars, level 5): 4 and 5 are of one kind, 6 has five stars, 7 two, and 8 is a Saver of four.
    static Play Start() => Play.Start(server => server.Edit(player =>
    {
        player.Magas.Clear();
        foreach (var (kind, level) in new[] { ("1", 5), ("1", 20), ("3", 70), ("8", 12), ("52", 2) }) server.Monster(kind, level);
        server.Give("monster_30013[1]");
    }));

    [Fact]
    public void My_monsters_are_sorted_and_filtered_and_stay_so()
    {
        using var play = Start();
        play.OpenMore().Look("more").Tap("MonstersBtn").Wait(1).Look("my-monsters");
        Assert.Equal("6 8 5 4 1 2 3 m 7", Listed(play));

        Sort(play, "ByLevel", "CloseBtn");
        Assert.Equal("6 8 5 4 1 2 3 m 7", Listed(play));
        Sort(play, "ByLevel", "OkBtn");
        Assert.Equal("6 5 7 4 1 2 3 8 m", Listed(play));
        Sort(play, "ByLevel", "Stars5", "Saver", "Maga", "OkBtn");
        Assert.Equal("4 1 2 3 7 5", Listed(play.Look("filtered")));

        play.Hold("PhantomToggle");
        Assert.Equal("2 7", Listed(play));
        play.Tap("PhantomToggle").UntilSees("Nobody here").Look("nobody").Tap("DivinaToggle").Tap("PhantomToggle").Tap("AnimaToggle");

        play.Tap("BackBtn").Wait(1).Restart().OpenMyMonsters();
        Assert.Equal("4 1 2 3 7 5", Listed(play));
        Sort(play, "ResetBtn");
        Assert.Equal("6 8 5 4 1 2 3 m 7", Listed(play));
        Assert.Equal("6 8 5 4 1 2 3 m 7", Listed(play.Restart().OpenMyMonsters())); // the window was closed on the list
    }

    [Fact]
    public void The_drawer_leads_to_sale_slots_and_history_and_back()
    {
        using var play = Start();
        play.OpenMyMonsters().Tap("BatchViewBtn").Wait(0.5f).Back().Wait(0.5f).Find<ShowMyMonstersScreen>();
        Assert.False(play.CanTap("SaleViewBtn"));
        foreach (string button in (string[])["SaleViewBtn", "EntangleBtn", "HistoryBtn"])
        {
            Assert.False(play.FromDrawer(button).Shows<ShowMyMonstersScreen>());
            play.Tap("BackBtn").Wait(0.5f).Find<ShowMyMonstersScreen>();
            Assert.Equal("6 8 5 4 1 2 3 m 7", Listed(play));
        }
    }

    [Fact]
    public void The_album_shows_every_kind_and_opens_those_that_were_met()
    {
        using var play = Start();
        var album = play.Tap("moreBtn").Tap("CollectionBtn").Wait(1).Find<MonstersSelectView>();
        Assert.StartsWith($"7/{album.Listed.Count} (", album.CapacityTxt.text);
        Assert.False(play.Tap("Cell1").Shows<MonsterDetailsView>());

        play.Tap("Cell0").Wait(1).Look("album-details");
        Assert.DoesNotContain(["lockBtn", "saleBtn", "mergeBtn", "teamBtn"], play.CanTap);
        play.Back().Tap("ShowViewBtn").Wait(0.5f).Look("album-filter").Tap("Stars3").Tap("OkBtn");
        Assert.StartsWith("3/", album.CapacityTxt.text);
    }

    [Fact]
    public void A_full_selection_disables_the_rest_and_a_drag_chooses_a_row()
    {
        using var play = Start();
        int finished = 0;
        var picker = Open(play, new()
        {
            SelectCount = 3,
            LockedMonsters = ["8"],
            UseDefaultDragToSelect = true,
            SelectFinishAction = () => finished++,
        });
        play.Swipe("Cell0", 470, 0, 0.6f).Wait(0.5f).Look("selection");
        Assert.Equal(["6", "5", "4"], picker.GetSelectMonsterIds());
        Assert.Equal("8 1 2 3 7", Disabled(picker));

        play.Tap("Cell0");
        Assert.Equal(("8", 1), (Disabled(picker), finished));
        NotificationCenter.RaiseMonsterChangedFromDetailsView(NotificationCenter.MonsterChangedFromDetailsType.Locked, "5");
        Assert.Equal(["4"], picker.GetSelectMonsterIds());
        Assert.Equal("8 5", Disabled(picker));
    }

    [Fact]
    public void Groups_keep_their_places_and_the_gate_hears_only_of_monsters_that_can_be_chosen()
    {
        using var play = Start();
        List<string> asked = [];
        var picker = Open(play, new()
        {
            SelectCount = 1,
            SelectAnotherToDeselect = true,
            TeamCannotSelectSameDescId = true,
            ShowTeamMembersFirst = true,
            BattleTeamMonsters = ["4", "7", "gone"],
            BattleTeamLeaders = ["7"],
            ShowSameDescIdFirst = "15",
            LockedMonsters = ["6"],
            ShowLockedCardLast = true,
            ExcludeMonsters = ["2"],
            SelectAction = (monster, proceed) =>
            {
                asked.Add(monster.Id);
                proceed();
            },
        });
        Assert.Equal("7 4 3 8 5 1 6", Listed(play));

        for (int cell = 0; cell < 7; cell++) play.Tap($"Cell{cell}");
        Assert.Equal(["3", "8", "1"], asked);
        Assert.Equal(["1"], picker.GetSelectMonsterIds());
    }

    [Fact]
    public void The_rarity_drop_down_unrolls_and_filters()
    {
        using var play = Start();
        Open(play, new() { SelectorFilterType = FilterSelectorType.RarityFilter });
        play.Tap("Entry0").Tap("Entry0").Wait(0.5f).Look("drop-down").Tap("Entry4").Wait(0.5f);
        Assert.Equal("8", Listed(play));
    }

    [Fact]
    public void The_sort_key_drop_down_begins_with_the_ids_and_keeps_the_key_chosen()
    {
        using var play = Start();
        var model = new MonstersSelectViewModel { SortDataType = LocalDataType.Monsters_SortFilter, ShowIdSelector = true };
        var first = DropDown();
        Assert.Equal("8 7 6 5 4 3 2 1", Order(first));

        play.Tap("Entry4").Wait(0.5f).Look("sort-keys").Tap("Entry2").Wait(0.5f);
        Assert.Equal("6 5 7 4 1 2 3 8", Order(first));
        Assert.Equal(Order(first), Order(DropDown()));

        MonstersFilterSelectorInterface DropDown()
        {
            var made = SceneObjectHelper.CreateUI<MonstersFilterSelectorInterface>(
                "UI/Monster/MonstersSortFilterSelectorView", SceneManager.Instance.tipsLayer)!;
            made.SetSelectorData(model, null);
            return made;
        }

        static string Order(MonstersFilterSelectorInterface selector) =>
            string.Join(' ', selector.DoSort(MonsterCache.Instance.MonstersList).Select(monster => monster.Id));
    }

    [Fact]
    public void The_auction_is_locked_at_first_and_the_monster_menu_leads_on()
    {
        using var play = Start();
        play.Tap("moreBtn").Wait(0.5f);
        Assert.False(play.CanTap("AuctionBtn"));

        play.Tap("MaskBtn");
        NotificationCenter.RaiseChangeScene(GameState.GAME_MONSTER);
        IntroView.Show("Rules", string.Join("<br/>", Enumerable.Range(1, 40).Select(rule => $"Rule {rule}: be kind to your monsters.")));
        var intro = play.Swipe("Scroll", 0, 200).Look("intro").Find<IntroView>();
        Assert.True(intro.ScrollContent.AnchoredY > 100);
        play.Tap("CloseBtn").Tap("CollectBtn").Find<MonstersCollectScreen>();
    }

    [Theory]
    [InlineData("""{"ss":2,"sa":true}""", """{"attrs":[3,1,2,4,5],"pros":[1,3,2,0,4],"stars":[1,2,3,4,5],"types":[0,1,2,3],"ss":2,"sa":true}""")]
    [InlineData("""{"attrs":[],"pros":[1],"stars":[5],"types":[3],"ss":0,"sa":false}""",
        """{"attrs":[],"pros":[1,4],"stars":[5],"types":[3],"ss":0,"sa":false}""")]
    [InlineData("""{"stars":[5],"sa":true}""", null)]
    [InlineData("""{"ss":9,"sa":true}""", null)]
    [InlineData("4", null)]
    [InlineData("", null)]
    public void A_stored_filter_is_read_with_defaults_for_what_it_lacks(string stored, string? expected)
    {
        using var play = Play.Launch();
        var model = new MonstersSortFilterViewModel();
        string unchanged = model.GetSortLocalDataJson();
        model.ParseJsonData(stored);
        Assert.Equal(expected ?? unchanged, model.GetSortLocalDataJson());
    }

    static MonstersSelectView Open(Play play, MonstersSelectViewModel model)
    {
        var picker = MonstersSelectView.Create(new SceneObject("Holder", SceneManager.Instance.menuLayer) { Size = new(608, 796) });
        picker.Setup(model);
        play.Wait(1);
        return picker;
    }

    static void Sort(Play play, params string[] taps)
    {
        play.Tap("ShowViewBtn").Wait(0.5f);
        foreach (string tap in taps) play.Tap($"MonstersSortFilterDialog/{tap}");
        play.Wait(0.6f);
    }

    static string Listed(Play play) =>
        string.Join(' ', play.Find<MonstersSelectView>().Listed.Select(monster => monster.IsMaga() ? "m" : monster.Id));

    static string Disabled(MonstersSelectView picker) =>
        string.Join(' ', picker.Listed.Where(monster => picker.GetPayload(monster).Disabled).Select(monster => monster.Id));
}
