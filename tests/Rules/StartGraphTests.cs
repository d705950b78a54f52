namespace Pembra.Tests;

public class StartGraphTests : EngineTest
{
    class Chore(params Type[] needs) : Component
    {
        protected void Register(InitActionCoroutine action) => InitActionManager.AddInitAction(action, needs);

        protected IEnumerator Work(int frames)
        {
            Diary.Add(GetType().Name);
            for (; frames > 0; frames--) yield return null;
        }
    }

    class Sow(params Type[] needs) : Chore(needs)
    {
        protected override void Created() => Register(Run);
        IEnumerator Run() => Work(frames: 3);
    }

    class Water(params Type[] needs) : Chore(needs)
    {
        protected override void Created() => Register(Run);
        IEnumerator Run() => Work(frames: 0);
    }

    class Pick(params Type[] needs) : Chore(needs)
    {
        protected override void Created() => Register(Run);
        IEnumerator Run() => Work(frames: 0);
    }

    [Fact]
    public void An_action_waits_for_all_that_it_needs()
    {
        Add(new Pick(typeof(Sow), typeof(Water)), new Sow(), new Water());
        Step(3);
        Saw("Water Sow");
        Assert.Throws<InvalidOperationException>(() => InitActionManager.AddInitAction(Array.Empty<int>().GetEnumerator));

        Step(5);
        InitActionManager.CallWhenComplete(() => Diary.Add("late"));
        Saw("Pick done late");
        Assert.Equal(100, InitActionManager.PercentProgress);
    }

    [Theory]
    [InlineData(typeof(Pick))]    // a cycle
    [InlineData(typeof(Sow))]     // itself
    [InlineData(typeof(string))]  // nobody's
    public void A_need_that_cannot_be_met_starts_nothing_and_is_reported(Type need)
    {
        Add(new Sow(need), new Pick(typeof(Sow)), new Water());
        Step(10);
        Saw("");
        Assert.Single(Errors);
        Errors.Clear();
    }

    [Fact]
    public void The_standard_actions_come_in_their_order()
    {
        var manager = InitActionManager.Instance;
        GameInitManager.AddInitActions();
        var names = manager.Order()!.Select(node => node is Type type ? $"({type.Name})" : ((Delegate)node).Target!.GetType().Name);
        Assert.Equal(
            "ServerMeta DeviceAccount (ServerMeta) (DeviceAccount) AssetManifest (AssetManifest) GameConfig (GameConfig) Loc (Loc) "
            + "UserLogin MonsterLocString (UserLogin) (MonsterLocString) UserLoad (UserLoad) LocalNotifications Analytics PostLoad Chat "
            + "(LocalNotifications) (Analytics) (PostLoad) (Chat) Stat AssetsPreload Event (Stat) (AssetsPreload) (Event) "
            + "LocalShareAssetLoad (LocalShareAssetLoad)",
            string.Join(' ', names).Replace("InitAction", ""));
    }

    static void Add(params Component[] actions)
    {
        foreach (var action in actions) InitActionManager.Instance.Node.Add(action);
        InitActionManager.CallWhenComplete(() => Diary.Add("done"));
    }
}
