/*
 * Checks how markup templates become objects: parameters, slots, the filling of a component's
 * fields, and the messages for mistakes. Sources are built in memory or from a text, so a test
 * holds its own templates; the last test instead goes through the built-in assets. Purse is the
 * component whose fields and method the markup refers to.
 */
using System.Text;

namespace Pembra.Tests;

/// <summary>
/// The fields are filled from the attribute of that name or, without one, from an object of that
/// name below. CoinTxt must be found, while the nullable MoreBtn may be missing and the arrays may
/// stay empty. OpenShop is found by its name although it is private.
/// </summary>
public class Purse : Component
{
    public Text CoinTxt = null!;
    public Button? MoreBtn;
    public Image[] Stars = [];
    public int[] Prices = [];

    void OpenShop() => EngineTest.Diary.Add("shop");
}

public class TemplateTests : EngineTest
{
    [Fact]
    public void Parts_take_parameters_and_fields_find_their_objects()
    {
        var source = AssetSource.FromMemory(new Dictionary<string, string>
        {
            ["Pill.xml"] = """
                <Object size="100,30">
                  <Params caption="none" more="" />
                  <Text name="Caption" text="$caption" />
                  <Button name="MoreBtn" if="$more" click="$more" />
                  <Object name="Inside" slot="true" />
                </Object>
                """,
            ["Screen.xml"] = """
                <Purse CoinTxt="Coins/Caption" prices="1,2">
                  <Use template="Pill" name="Gems" />
                  <Use template="Pill" name="Coins" caption="12" more="OpenShop" size="200,30">
                    <Set path="Caption" fontSize="30" />
                    <Object name="Stars"><Box name="A" /><Box name="B" /></Object>
                  </Use>
                </Purse>
                """,
        }.ToDictionary(file => file.Key, file => Encoding.UTF8.GetBytes(file.Value)));

        // The name is given without extension and in another case than "Screen.xml". Gems passes
        // no "more", so its button is left out and MoreBtn can only be the one in Coins. Both
        // pills have a Caption, which is why CoinTxt is given as a path.
        var template = source.Load<Template>("screen")!;
        Purse purse = template.Instantiate<Purse>(), second = template.Instantiate<Purse>();
        Assert.Equal(("12", 30, 200), (purse.CoinTxt.text, purse.CoinTxt.FontSize, purse.CoinTxt.Node.Parent!.Width));
        // What is written inside Use goes into the slot, hence "Inside" in the path; the array
        // takes the images below the object called Stars, in their order.
        Assert.Equal(["Screen/Coins/Inside/Stars/A", "Screen/Coins/Inside/Stars/B"], purse.Stars.Select(star => star.Node.Path));
        // A shared array would let one instance change the prices of another.
        Assert.NotSame(purse.Prices, second.Prices);
        purse.MoreBtn!.Press();
        Saw("shop");
    }

    [Theory]
    [InlineData("""<Txet name="A" />""", "no component \"Txet\"; nearest \"Text\"")]
    [InlineData("""<Text name="A" fontSise="3" />""", "Text has no \"fontSise\"; nearest \"FontSize\"")]
    [InlineData("""<Text name="A" fontSize="big" />""", "fontSize: expected a number, found \"big\"")]
    [InlineData("""<Object name="A" anchor="middle" />""", "anchor: expected numbers or one of top-left")]
    [InlineData("""<Text name="A" style="nothing" />""", "no style \"nothing\"")]
    [InlineData("""<Image name="A" sprite="pannel" />""", "sprite: no atlas holds the sprite \"pannel\"; nearest \"panel\"")]
    [InlineData("""<Purse name="A"><Box name="CoinTxt" /></Purse>""", "Purse.CoinTxt is not set; expected a Text")]
    [InlineData("""<Button name="A" click="Fly" />""", "click: no component here or above has a method Fly()")]
    [InlineData("""<Use name="A" template="No/Where" />""", "no template \"No/Where\"")]
    [InlineData("""<Object name="A" size=3 />""", "")]
    public void A_mistake_names_file_line_and_what_was_expected(string line, string expected)
    {
        // The faulty line is the second, after the opening tag, which gives the (2) in the
        // message. For markup that is not well formed the expected text is empty, so just file and
        // line are checked.
        var error = Assert.Throws<TemplateException>(() => Template.FromText($"<Object>\n{line}\n</Object>", "UI/Broken").Instantiate());
        Assert.StartsWith($"content/templates/UI/Broken.xml(2): {expected}", Assert.Single(error.Mistakes));
        // A failed build must leave no half-made objects in the world.
        Assert.Empty(World.Roots);
    }

    /// <summary>
    /// Files that do not load as a template give null and are dropped by OfType.
    /// </summary>
    [Fact]
    public void Every_template_of_the_game_can_be_built() => Assert.All(
        Assets.BuiltIn.Files.Select(file => Assets.Load<Template>(file.Path)).OfType<Template>(),
        template => Assert.NotNull(template.Prototype));
}
