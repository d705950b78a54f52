using Pembra.Bench;

namespace Pembra.Tests;

public class WidgetTests : InterfaceTest
{
    [Theory]
    [InlineData(0.2f, "red")]
    [InlineData(0.3f, "yellow")]
    [InlineData(0.6f, "green")]
    [InlineData(1.7f, "green")]
    public void A_bar_changes_colour_at_its_thresholds(float value, string colour)
    {
        var bar = Show<ProgressPercentBar>("""
            <ProgressPercentBar style="bar" tone="white" BackgroundColorChangeThresholds="0.3,0.6" BackgroundColors="red,yellow,green" />
            """);
        bar.Set(value);
        var fill = bar.ProgressBarImage.Get<Image>()!;
        Assert.Equal((Math.Min(value, 1), Color.Parse(colour)), (fill.FillAmount, fill.Color));
    }

    [Theory]
    [InlineData(0.4f, "press")]
    [InlineData(0.6f, "long")]
    public void A_click_cell_is_pressed_or_long_pressed_but_never_both(float seconds, string story)
    {
        var cell = Show<ClickCell>("""<ClickCell size="200" ItemGo="." ItemTemplate="Workbench/Gallery/Tile" />""");
        cell.onPress += _ => Diary.Add("press");
        cell.onLongPress += _ => Diary.Add("long");
        Tap(default, seconds);
        Saw(story);
        Assert.Equal(200, cell.itemRender!.Node.WorldRect.Width, 0.01f);
    }

    [Theory]
    [InlineData("""<FitLScreenSizeComponent size="100" at="0,-142" SizeType="BOTTOM" />""", -317, 100)]
    [InlineData("""<FitLScreenSizeComponent size="100" at="0,300" SizeType="TOP" />""", 375, 100)]
    [InlineData("""<FitLScreenSizeComponent size="100" SizeType="CENTER_BOTTOM" UseRectMode="true" />""", -300, 350)]
    [InlineData("""<FitLScreenHeightComponent size="100" />""", -693, 1386)]
    [InlineData("""<FitLScreenScaleComponent size="1136" scale="-1,1" />""", -693, 1386)]
    public void A_tall_screen_moves_and_stretches_what_asks_for_it(string xml, float bottom, float height)
    {
        Display.SetSize(1080, 2340);
        Shell.Open();
        var node = Show<Component>(xml).Node;
        Pass(Frame);
        Assert.Equal(bottom, node.WorldRect.Min.Y, 0.1f);
        Assert.Equal(height, node.WorldRect.Height, 0.1f);
        Assert.Empty(node.Components);
    }

    [Fact]
    public void A_missing_monster_picture_shows_the_default_one()
    {
        var image = Show<MonsterRawImage>("<MonsterRawImage />");
        image.SetIDData("100013");
        Assert.Equal(new Vector2(128), image.Sprite!.Size);
        image.SetIDData("nobody");
        Assert.Same(Assets.Load<Texture>("Cards/SD/default"), image.texture);
    }

    [Fact]
    public void The_gallery_opens_and_a_long_page_scrolls_to_its_end()
    {
        Template.Load("Workbench/Gallery").Instantiate(Layers.sceneLayer);
        var scroll = Show<ScrollRect2>("""
            <Use template="UI/Parts/Scroll"><Image name="A" style="panel" size="600,1000" /><Image name="B" style="panel" size="600,1000" /></Use>
            """);
        Pass(Frame);
        Swipe(new(0, -400), new(0, 800));
        Pass(3);
        Assert.Equal(2020 - 1136, scroll.ContentPosition.Y, 0.5f);
    }

    [Fact]
    public void A_tab_screen_hears_of_each_choice_once()
    {
        var screen = Show<NotingTabs>("""
            <NotingTabs anchor="fill">
              <ToggleGroup name="ViewToggles" style="tabs"><Toggle name="A" style="tab" /><Toggle name="B" style="tab" /></ToggleGroup>
            </NotingTabs>
            """);
        Pass(Frame);
        foreach (int tab in (int[])[0, 1, 1, 0]) Tap(screen.ViewToggles[tab]);
        Saw("0 1 0");
    }
}

public class NotingTabs : SceneTabScreen
{
    public override void OnSelectHandler(int idx) => EngineTest.Diary.Add($"{idx}");
}
