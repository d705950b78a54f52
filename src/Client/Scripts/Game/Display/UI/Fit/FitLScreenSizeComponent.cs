/*
 * Shifts a node vertically, or moves only its bottom edge, once at creation and only on a tall
 * screen. Fit chooses between the two by UseRectMode, and both take their number from
 * ResizePosition. The static methods let other code, such as BaseList, apply the same rule without
 * adding the component.
 */
namespace Pembra;

public enum LScreenFitType { NONE, TOP, BOTTOM, CENTER_BOTTOM }

/// <summary>Moves its object towards an edge of a tall screen, or lets it grow downwards.</summary>
public class FitLScreenSizeComponent : FitLScreenComponent
{
    public const int IPHONEX_TOP_OFFSET = 52;

    public LScreenFitType SizeType;
    public bool UseRectMode;

    /// <summary>The screen has a notch.</summary>
    public static bool IPHONEX_FLAG { get; set; }

    static int Notch => IPHONEX_FLAG ? IPHONEX_TOP_OFFSET : 0;

    /// <summary>
    /// With LHeight 200 and a notch, CENTER_BOTTOM turns y 10 into 10 + 52 - 200 = -138.
    /// </summary>
    public static float ResizePosition(LScreenFitType type, float y) => !Globals.LScreenFlag ? y : y + type switch
    {
        LScreenFitType.CENTER_BOTTOM => Notch - Globals.LHeight,
        LScreenFitType.BOTTOM => -Globals.HLHeight,
        LScreenFitType.TOP => Globals.HLHeight - Notch,
        _ => 0,
    };

    public static void ResizeListRectForLongScreen(SceneObject list, LScreenFitType type)
    {
        // CENTER_BOTTOM alone has an effect in rect mode; the other types leave the rectangle as
        // it was.
        if (Globals.LScreenFlag && type == LScreenFitType.CENTER_BOTTOM)
            list.OffsetMin = list.OffsetMin with { Y = ResizePosition(type, list.OffsetMin.Y) };
    }

    public static void MoveSceneToTop(SceneObject scene) => scene.AnchoredY = ResizePosition(LScreenFitType.TOP, scene.AnchoredY);

    public static float GetYOffSet(float bottom) => bottom;

    protected override void Fit()
    {
        if (UseRectMode) ResizeRect();
        else ResizeABPosition();
    }

    void ResizeRect() => ResizeListRectForLongScreen(Node, SizeType);

    void ResizeABPosition() => Node.AnchoredY = ResizePosition(SizeType, Node.AnchoredY);
}
