namespace Pembra;

/// <summary>Where a unit stands between its creation and its place in the formation.</summary>
public static class PositionHelper
{
    record PositionData(float x, float y, float z);

    static Dictionary<string, PositionData>? positions;

    public static Vector3 GetPosition(BattleSide side, int seq)
    {
        positions ??= Json.Read<Dictionary<string, PositionData>>(Assets.Load<TextAsset>("Config/BattlePosition")!.Text) ?? [];
        return positions.TryGetValue($"{(int)side}{seq}", out var place) ? new(place.x, place.y, place.z) : Vector3.Zero;
    }
}
