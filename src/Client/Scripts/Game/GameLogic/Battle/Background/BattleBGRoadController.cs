namespace Pembra;

/// <summary>Keeps the part of a scenery that is drawn for one viewpoint in front of the camera, wherever the rest has scrolled.</summary>
public class BattleBGRoadController : Component
{
    const float RoadWidth = 12;

    SceneObject? perspectiveRoad;

    protected override void Created()
    {
        perspectiveRoad = Node.Child("1");
        Show(false);
        NotificationCenter.BattleRoadSwitch += Follow;
    }

    protected override void Destroyed() => NotificationCenter.BattleRoadSwitch -= Follow;

    public void Show(bool visible) => perspectiveRoad?.SetActive(visible);

    void Follow(int wave, float sceneX)
    {
        Show(true);
        float spare = RoadWidth - BattleBGAnimationController.WorldWidth(Globals.FixedWidth);
        perspectiveRoad?.LocalX = spare / 2 - BattleBGAnimationController.MoveInDelta - sceneX;
    }
}
