/*
 * Compares building a scene from a template with building the same scene in code. Templates writes
 * the rows as markup, parses them once outside the timing, and has both ways make and destroy
 * their tree in turn. ByHand must mirror the markup object for object, or the ratio compares
 * different work.
 */
namespace Pembra.Bench;

static class TemplateMeasure
{
    /// <summary>
    /// Row, Icon, Title and Buy make four, so 50 rows give the 200 objects of the reading, besides
    /// the root.
    /// </summary>
    const int Rows = 50; // of four objects each

    [Measure("templates")]
    static IEnumerable<Reading> Templates()
    {
        // Rows are 80 high and stacked downwards: row 0 lies at 0, row 49 at -3920.
        var rows = Enumerable.Range(0, Rows).Select(row => $"""
            <Image name="Row" sprite="row" size="600,80" anchor="top" at="0,{row * -80}">
              <Image name="Icon" sprite="icon-coin" size="48" anchor="left" at="12,0" />
              <Text name="Title" text="Coins" fontSize="24" color="#3A2150" size="300,40" />
              <Button name="Buy" size="120,56" anchor="right" />
            </Image>
            """);
        var template = Template.FromText($"<Object>{string.Concat(rows)}</Object>");
        double ratio = MeasureTool.Ratio(() => template.Instantiate().DestroyNow(), () => ByHand().DestroyNow(), rounds: 2001);
        yield return new Reading("A template of 200 objects against the same in code", ratio, 3);
    }

    static SceneObject ByHand()
    {
        static SceneObject Place(string name, SceneObject parent, Vector2 anchor, Vector2 at, Vector2 size)
        {
            var node = new SceneObject(name, parent);
            node.SetRect(anchor, anchor, anchor, at, size);
            return node;
        }

        // Looked up once per tree, not once per row.
        Sprite? plate = Sprite.Find("row"), coin = Sprite.Find("icon-coin");
        var root = new SceneObject("Rows");
        for (int i = 0; i < Rows; i++)
        {
            var row = Place("Row", root, new(0.5f, 1), new(0, i * -80), new(600, 80));
            row.Add(new Image { Sprite = plate });
            Place("Icon", row, new(0, 0.5f), new(12, 0), new(48)).Add(new Image { Sprite = coin });
            // The bytes 58, 33, 80 are the markup's #3A2150.
            Place("Title", row, new(0.5f), default, new(300, 40)).Add(new Text { text = "Coins", FontSize = 24, Color = Color.Bytes(58, 33, 80) });
            Place("Buy", row, new(1, 0.5f), default, new(120, 56)).Add(new Button());
        }
        return root;
    }
}
