/*
 * Checks single widgets, built from short markup, by setting values or working the pointer and
 * reading back colours, sizes, sprites and Diary notes. In the markup a reference of "." ties a
 * component to its own node. Where a test lets a frame pass first, the widget does its work during
 * that frame, so a check placed earlier would see the old state.
 */
using Pembra.Bench;

namespace Pembra.Tests;

public class WidgetTests : InterfaceTest
{
    /// <summary>
    /// A threshold belongs to the colour above it: 0.3 is already yellow and 0.6 already green. The
    /// fill stops at 1, so 1.7 shows a full bar.
    /// </summary>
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

    /// <summary>
    /// The limit lies between 0.4 and 0.6 seconds, and the release after a long press adds no
    /// press.
    /// </summary>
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

    /// <summary>
    /// 1080 by 2340 becomes 640 by 1386, which is 250 higher than 1136. BOTTOM and TOP move by half
    /// of that: -142 - 50 - 125 = -317 and 300 - 50 + 125 = 375. CENTER_BOTTOM in rect mode keeps
    /// its top at 50 and takes the whole 250 below. The last two cases span the full height.
    /// </summary>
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
        // The component takes itself off the node once it has fitted it.
        Assert.Empty(node.Components);
    }

    [Fact]
    public void A_slider_bar_takes_a_colour_only_above_its_threshold()
    {
        var bar = Show<ProgressBar>("""
            <Slider style="gauge">
              <ProgressBar ProgressBarImage="Lamp" BackgroundColorChangeThresholds="0.3,0.6" BackgroundColors="red,green" />
              <Image name="Lamp" />
            </Slider>
            """);
        // Here a value must exceed a threshold to take its colour: 0.6 passes only 0.3 and turns
        // red. 0.3 passes none and leaves the green set before it, so the order of these values
        // matters.
        foreach (var (value, colour) in new[] { (0.61f, "green"), (0.3f, "green"), (0.6f, "red") })
        {
            bar.ProgressBarValue = value;
            Assert.Equal(Color.Parse(colour), bar.ProgressBarImage.Color);
        }
    }

    [Fact]
    public void A_sort_button_turns_its_arrow_with_each_tap()
    {
        var button = Show<RotateImageButton>("""
            <Button style="sky">
              <RotateImageButton SelectBtn="." SelectSprite="tick" />
              <Image name="SelectImage" style="icon" />
            </Button>
            """);
        // The callback runs after the turn: at Down the arrow is already mirrored to -1.
        button.OnClick = state => Diary.Add($"{state}{button.SelectImage.Node.LocalScale.Y}");
        Tap(button);
        Tap(button);
        button.DeselectState();
        Tap(button);
        Saw("Down-1 Up1 Down-1");
    }

    [Theory]
    [InlineData("""<Image size="200"><InstantUpButton ButtonOn="tick" ButtonOff="star" /></Image>""")]
    [InlineData("""<Image size="200"><ButtonWithTransactionImage TransactionImage="." ButtonOn="tick" ButtonOff="star" /></Image>""")]
    public void A_held_button_shows_its_other_picture(string xml)
    {
        var image = Show<Image>(xml);
        Pass(Frame);
        Pointer.QueuePress(default);
        Pass(Frame);
        Assert.Equal("tick", image.Sprite!.Name);
        Pointer.QueueRelease(default);
        Pass(Frame);
        Assert.Equal("star", image.Sprite!.Name);
    }

    [Fact]
    public void Drags_are_passed_on_also_from_below_an_untouchable_image()
    {
        var relay = Show<DragableComponent>("""<Image size="400"><DragableComponent /></Image>""");
        // Shown later, it lies over the relay, yet the swipe must reach the relay through it.
        Show<Image>("""<UnTouchImage size="400" />""");
        relay.OnPointerDownAction = _ => Diary.Add("down");
        relay.OnBeginDragAction = _ => Diary.Add($"begin.{relay.IsDragging()}");
        relay.OnPointerUpAction = _ => Diary.Add("up");
        relay.OnEndDragAction = _ => Diary.Add($"end.{relay.IsDragging()}");
        Pass(Frame);
        Swipe(default, new(100, 0));
        // IsDragging has already changed when a drag callback runs, and the pointer's up comes
        // before the end of the drag.
        Saw("down begin.True up end.False");
    }

    [Fact]
    public void A_count_down_leaves_out_whole_days_and_ends_once()
    {
        var label = Show<Text>("<Text><CountDownLabel /></Text>");
        var countDown = label.Node.Get<CountDownLabel>()!;
        countDown.CountDownFinished = () => Diary.Add("end");
        // The day is dropped, and hours and minutes get no leading zero. Starting at 30 seconds
        // leaves about twenty to pass before the match on two digits would fail.
        countDown.CountDownTime = GameTimeZoneInfo.Current.now().Add(new TimeSpan(1, 2, 3, 30));
        Pass(Frame);
        Assert.Matches(@"^2:3:\d\d$", label.text);

        // A time already past ends the count once, though thirty frames go by.
        countDown.CountDownTime = GameTimeZoneInfo.Current.now().AddDays(-1);
        Pass(1);
        Saw("end");
        Assert.Equal("0:0:0", label.text);
    }

    [Fact]
    public void A_name_plate_grows_around_its_text()
    {
        var plate = Show<DynamicBackGroundText>("""
            <DynamicBackGroundText>
              <Image name="Left" size="12,40" /><Image name="Middle" size="21,40" /><Image name="Right" size="12,40" />
              <Text name="NameLabel" style="body" />
            </DynamicBackGroundText>
            """);
        foreach (string name in (string[])["Sir Tinsel the Second", "Bo"])
        {
            // The distance between the outer pictures must follow the text within 10 to 32, first
            // for a long name and then, shrinking, for a short one.
            plate.FixSize(name);
            Assert.InRange(plate.Right.LocalX - plate.Left.LocalX - plate.NameLabel.PreferredWidth, 10, 32);
        }
        // One child more than the four in the markup remains, whatever the long name needed.
        Assert.Equal(5, plate.Node.Children.Count);
    }

    [Fact]
    public void A_text_that_is_too_high_gets_a_smaller_font()
    {
        // Three lines in a height of 60 leave 20 for each, so a font of 30 has to shrink.
        var label = Show<Text>("""<Text text="One&#10;Two&#10;Three" FontSize="30" size="300,60"><TextFontSizeAdjust /></Text>""");
        Pass(Frame);
        Assert.InRange(label.FontSize, 12, 20);
    }

    [Fact]
    public void Frames_of_an_atlas_go_round_and_the_atlas_goes_with_them()
    {
        var image = Show<Image>("""
            <Image><SpriteAnimation AnimationImg="." loadingAtlas="Event" spriteKeyPrefix="Event_Rank" animationFrame="60" /></Image>
            """);
        // The last character of the sprite's name is its number. The first frame already moves on
        // to 2, and after 3 comes 1.
        for (int frame = 0; frame < 4; frame++)
        {
            Pass(Frame);
            Diary.Add(image.Sprite!.Name[^1..]);
        }
        Saw("2 3 1 2");
        image.Node.DestroyNow();
        // No frame passes before this check, so the atlas must be unloaded within DestroyNow.
        Assert.False(SpritesCache.IsAtlasLoaded("Event"));
    }

    [Fact]
    public void Picture_files_are_played_so_many_times_and_rest_on_the_last()
    {
        var animation = Show<BytesImageAnimation>("""
            <BytesImage>
              <BytesImageAnimation AnimationImg="." duration="2" animationFrame="60"
                                   ImagePathList="Textures/Item/item_1,Textures/Item/item_2" />
            </BytesImage>
            """);
        animation.SetDurationCallBack(() => Diary.Add("end"));
        for (int frame = 0; frame < 6; frame++)
        {
            Pass(Frame);
            Diary.Add(animation.AnimationImg.Sprite!.Name[^1..]);
        }
        // Two files played twice fill four frames. The end is told in the fifth, and picture 2
        // stays from then on.
        Saw("1 2 1 2 end 2 2");
    }

    [Fact]
    public void Particles_go_behind_the_scenes_interface_before_it_and_back_to_their_place()
    {
        Layers.Node.Add<ParticleManager>();
        var sparks = Show<ParticleEmitter>("<ParticleEmitter />");
        int background = Layers.MainBGGo!.Get<Canvas>()!.Order, scene = Layers.sceneLayerOrder;
        // Below falls between the background and the scene's order, Above between that order and
        // -1, so the scene's order has to be negative. SameLayer returns the particles to 0.
        Assert.InRange(Sort(ParticleSortToUI.Below), background, scene - 1);
        Assert.InRange(Sort(ParticleSortToUI.Above), scene, -1);
        Assert.Equal(0, Sort(ParticleSortToUI.SameLayer));

        int Sort(ParticleSortToUI place)
        {
            NotificationCenter.SendParticleSortToUi(sparks.Node, place);
            return sparks.Order;
        }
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
            <Use template="UI/Parts/Scroll">
              <Image name="A" style="panel" size="600,1000" /><Image name="B" style="panel" size="600,1000" />
            </Use>
            """);
        Pass(Frame);
        Swipe(new(0, -400), new(0, 800));
        Pass(3);
        // The content is 2020 high, 20 more than its two panels, and 1136 of it is in sight, so
        // 884 is the furthest offset.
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
        // The second tap on tab 1 changes no choice and adds no note.
        Saw("0 1 0");
    }
}

public class NotingTabs : SceneTabScreen
{
    public override void OnSelectHandler(int idx) => EngineTest.Diary.Add($"{idx}");
}
