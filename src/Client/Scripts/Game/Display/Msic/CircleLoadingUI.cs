namespace Pembra;

/// <summary>Three turning rings in the place of something that is still on its way.</summary>
public class CircleLoadingUI : Component
{
    public Image CircleRotate1 = null!;
    public Image CircleRotate2 = null!;
    public Image CircleRotate3 = null!;

    protected override void Created()
    {
        CircleRotate1.Node.Spin(180);
        CircleRotate2.Node.Spin(-180);
        CircleRotate3.Node.Spin(180);
    }

    public static CircleLoadingUI Create(SceneObject parent)
    {
        var spinner = SceneObjectHelper.CreateUI<CircleLoadingUI>("UI/Msic/CircleLoadingUI", parent)!;
        spinner.Node.MoveToBack();
        return spinner;
    }
}
