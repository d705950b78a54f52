/*
 * Sets up two scenes with moving monsters: ten on the field, and two large ones on the canvas.
 * Both load the same stand and use Stand to place a model, turn it and start its clip. The models
 * measure also calls OnTheField, so a change to the marchers changes its readings.
 */
namespace Pembra.Bench;

/// <summary>Live models for a look at their moves: <c>workbench show Monsters/Parade --time 0.2 0.4 0.7</c>.</summary>
static class Parade
{
    static readonly (int Id, string Clip)[] Marchers =
    [
        (13, "Attack"), (16, "Skill"), (14, "Attack"), (20017, "Move"), (15, "Win"),
        (20034, "Pushback"), (47, "Idle"), (3, "Bersek"), (40, "Stun"), (32, "Death"),
    ];

    [State("Monsters/Parade")]
    public static void OnTheField()
    {
        var field = Template.Load("Workbench/Stand").Instantiate().Find("Field");
        foreach (var (place, (id, clip)) in Marchers.Index())
        {
            // Two to a row, left and right, with odd rows further out: place 3 is row 1 on the
            // right, at x = 2.4 and z = 4.5.
            int row = place / 2;
            float side = place % 2 == 0 ? -1 : 1, outwards = row % 2 == 0 ? 1 : 2.4f;
            var unit = new SceneObject("Unit", field) { LocalPosition = new(side * outwards, 0, 9 - row * 4.5f) };
            Template.Load("Monsters/MonsterShadow").Instantiate(unit);
            // The sign of the turn follows the side, so the two columns mirror each other.
            Stand(id, clip, unit, 0.82f, side * -106);
        }
    }

    [State("Monsters/Parade", "close")]
    static void OnTheCanvas()
    {
        var canvas = Template.Load("Workbench/Stand").Instantiate().Find("Canvas");
        foreach (var (id, y) in new[] { (1, 120), (22, -480) })
        {
            var model = Stand(id, "Idle", new SceneObject("Holder", canvas) { LocalY = y }, 155, 165);
            var shadow = Template.Load("Monsters/MonsterDetailShadow").Instantiate(model);
            shadow.Scale = 2;
            shadow.Angles = new(20, 0, 0);
        }
    }

    static SceneObject Stand(int id, string clip, SceneObject parent, float scale, float yaw)
    {
        // Id 13 loads M100013, and 20017 loads M120017.
        var model = Template.Load($"Monsters/Models/M{id + 100000}").Instantiate(parent);
        model.Scale = scale;
        model.LocalAngles = new(0, yaw, 0);
        model.Get<Animation>()!.Play(clip);
        return model;
    }
}
