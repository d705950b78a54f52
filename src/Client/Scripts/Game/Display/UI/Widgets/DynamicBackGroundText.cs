/*
 * Lays out a left cap, a row of middle pieces and a right cap from x = 0 rightwards, then centres
 * the label over the whole. FixSize removes the copies of the previous call before it makes new
 * ones.
 */
namespace Pembra;

/// <summary>A name plate whose background gets as many middle pieces as its text needs.</summary>
public class DynamicBackGroundText : Component
{
    const float Overlap = 1;

    public SceneObject Left = null!;
    public SceneObject Middle = null!;
    public SceneObject Right = null!;
    public Text NameLabel = null!;

    readonly List<SceneObject> extraMiddle = [];

    public void FixSize(string text)
    {
        // Neighbours overlap, so each piece adds less than its width; the minimum of 1 keeps the
        // division below valid.
        float lWidth = Left.Width, mWidth = Middle.Width, rWidth = Right.Width, step = Math.Max(1, mWidth - Overlap);
        clear();
        NameLabel.text = text;
        float edge = lWidth - Overlap;
        Left.LocalPosition = new(lWidth / 2, 0, 0);
        Middle.LocalPosition = new(edge + mWidth / 2, 0, 0);
        // With a step of 20, a preferred width of 50 gives two copies beside the original. If edge
        // starts at 10, they begin at 30 and 50, and the right cap at 70.
        for (int pieces = (int)(NameLabel.PreferredWidth / step); pieces > 0; pieces--)
        {
            edge += step;
            extraMiddle.Add(CopyMiddle(edge + mWidth / 2));
        }
        edge += step;
        Right.LocalPosition = new(edge + rWidth / 2, 0, 0);
        NameLabel.Node.LocalPosition = new((edge + rWidth) / 2, 0, 0);
    }

    public void clear()
    {
        extraMiddle.ForEach(piece => piece.DestroyNow());
        extraMiddle.Clear();
    }

    SceneObject CopyMiddle(float x)
    {
        var piece = new SceneObject(Middle.Name, Middle.Parent) { Size = Middle.Size, LocalPosition = new(x, 0, 0) };
        piece.SiblingIndex = Middle.SiblingIndex + 1;
        if (Middle.Get<Image>() is { } image)
            piece.Add(new Image { Sprite = image.Sprite, Color = image.Color, TakesHits = image.TakesHits });
        return piece;
    }
}
