/*
 * Compares a picker of 3,000 monsters with one of 30, to show whether its cost grows with the
 * list. Picker fills the cache, opens both views once and then has Rock show one, hide the other
 * and scroll it frame by frame. After the scrolling it times changes of order and filter on the
 * large one. Both views live in one scene, so whoever measures must first set which of them is
 * active.
 */
using Stage.Screen;

namespace Pembra.Bench;

static class PickerMeasure
{
    const int Frames = 40, Few = 30, Many = 3000;

    [Measure("picker")]
    static IEnumerable<Reading> Picker()
    {
        Host.SaveMemory();
        using var play = Play.Start();
        FillBag();
        SceneManager.Instance.sceneLayer.SetActive(false);
        MonstersSelectView few = Open(Few), many = Open(Many);
        play.Wait(1);

        using var painter = new Painter(Window.Hidden.GL);
        using var target = new Target(Window.Hidden.GL, Display.Width, Display.Height);
        Action draw = () =>
        {
            painter.Paint(target);
            painter.Batch.GL.Finish();
        };

        // The drawing is most of a frame, and would hide a slow list.
        yield return new("a scrolling frame of the picker with 3,000 monsters, against 30", Scrolling(draw, rounds: 15), 1.1);
        // Steps without drawing are short, so many more rounds are taken.
        yield return new("the same without drawing", Scrolling(null, rounds: 301), 1.1);
        if (OperatingSystem.IsLinux())
        {
            // A list that gives its memory back after each frame fetches some 200.
            yield return new("pages of memory fetched a frame, more than with the C library left alone",
                FetchedPages.MoreThanAlone(() => Rock(many, few, from: 0, draw), Frames), 60);
        }

        few.Node.SetActive(false);
        // Rock leaves whichever picker it scrolled last in view, so the large one is brought back
        // here.
        many.Node.SetActive(true);
        var changes = Enum.GetValues<SortMonstersState>().Select(key => Change(dialog => dialog.SortToggles[(int)key].IsOn = true))
            .Concat(Enumerable.Range(0, 6).Select(i => Change(dialog => dialog.AttrToggles[i / 2].IsOn = i % 2 == 1)));
        yield return new("the slowest change of order or filter with 3,000 monsters, ms", changes.Max() * 1000, 100);

        // The large list is rocked 300 rows down, the small one from its top.
        double Scrolling(Action? paint, int rounds) => MeasureTool.Ratio(
            () => Rock(many, few, from: 300 * many.MonsterList.CellItemSize.Y, paint), () => Rock(few, many, from: 0, paint), rounds);

        // From the dialog's OK to the picture of the new list.
        double Change(Action<MonstersSortFilterDialog> choose)
        {
            // Opening the dialog and choosing stay outside the timed part.
            var dialog = play.Tap("ShowViewBtn").Wait(0.5f).Find<MonstersSortFilterDialog>();
            choose(dialog);
            return MeasureTool.Seconds(() =>
            {
                dialog.OkBtn.Press();
                World.Step(1 / 60f, draw);
            });
        }
    }

    static void FillBag()
    {
        var kinds = GameConfig.GetMonsterConfigs(CardType.Monster);
        MonsterCache.Clear();
        // Goes round the kinds until the bag is full, with experience rising by 97 a card, so that
        // the cards differ.
        for (int i = 0; i < Many; i++)
            MonsterCache.AddMonsterFromRPC(new() { Id = $"{i + 1}", DescId = kinds[i % kinds.Count].DescId, Experience = i * 97 },
                isNew: false);
    }

    /// <summary>Three rows high, so that thirty monsters scroll too.</summary>
    static MonstersSelectView Open(int count)
    {
        var picker = MonstersSelectView.Create(new SceneObject("Holder", SceneManager.Instance.menuLayer) { Size = new(608, 450) });
        // Both pickers read the same cache; the small one excludes all monsters after the first
        // 30, the large one none.
        picker.Setup(new() { ExcludeMonsters = [.. MonsterCache.Instance.MonstersList.Skip(count).Select(monster => monster.Id)] });
        return picker;
    }

    /// <summary>Up and down over the stretch that thirty monsters allow, so that both pickers fill equally many cells.</summary>
    static void Rock(MonstersSelectView picker, MonstersSelectView hidden, float from, Action? draw)
    {
        hidden.Node.SetActive(false);
        picker.Node.SetActive(true);
        for (int frame = 0; frame < Frames; frame++)
        {
            // The offset falls from 340 at frame 0 to nothing at frame 20 and is back at 323 in
            // frame 39.
            picker.MonsterList.ScrollToEnd(new(0, from + Math.Abs(frame - Frames / 2) * 17));
            World.Step(1 / 60f, draw);
        }
    }
}
