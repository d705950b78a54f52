/*
 * Reworks a Sculpture in place by swapping its lists for changed copies. RecipeBook.Sculpt calls
 * Dye while it replays the lineage, then Build once, then Wear for each piece, so pieces take the
 * final dyes and fit the stretched body.
 */
namespace Pembra.Content;

/// <summary>Alters a sculpture: other colours, another build, pieces to wear.</summary>
static class Tailor
{
    /// <summary>Gives every tone of the old dyes its like among the new ones.</summary>
    public static void Dye(Sculpture monster, Vector3[] dyes)
    {
        var old = monster.Dyes;
        monster.Shells = [.. monster.Shells.Select(shell => shell.With(Dyed))];
        // Old dyes beyond the new ones stay, so later lines can still name them.
        monster.Dyes = [.. dyes, .. old.Skip(dyes.Length)];

        Lump Dyed(Lump lump)
        {
            int role = Pigment.RoleOf(lump.Color, old);
            // A lump nearest to a dye that isn't replaced keeps its colour: with two new dyes for
            // four old ones, only tones of the first two shift.
            return role < Math.Min(dyes.Length, old.Length) ? lump with { Color = Pigment.Shift(lump.Color, old[role], dyes[role]) } : lump;
        }
    }

    /// <summary>Stretches the body; the head keeps its shape but may grow or shrink.</summary>
    public static void Build(Sculpture monster, float wide, float tall, float head)
    {
        if ((wide, tall, head) == (1, 1, 1)) return;
        var body = new Vector3(wide, tall, wide);
        int neck = monster.BoneIndex("head");
        // Without a head bone, the origin serves as pivot and everything takes the body's stretch.
        var pivot = neck >= 0 ? monster.Bones[neck].Pivot : Vector3.Zero;

        monster.Shells = [.. monster.Shells.Select(Stretched)];
        monster.Decals = [.. monster.Decals.Select(decal => decal with { At = Place(decal.At, decal.Bone), HalfSize = decal.HalfSize * head })];
        foreach (var (slot, seat) in monster.Seats.ToList())
            monster.Seats[slot] = seat with { Middle = Place(seat.Middle, seat.Bone), Size = seat.Size * Stretch(seat.Bone) };
        monster.Bones = [.. monster.Bones.Select(bone => bone with { Pivot = Place(bone.Pivot, bone.Name) })];

        Shell Stretched(Shell shell) => shell.With(lump => lump.Moved(pivot, Stretch(lump.Bone), pivot * body)) with
        {
            Cell = shell.Cell * shell.Lumps.Min(lump => Vector3.Sum(Stretch(lump.Bone)) / 3),
        };

        // True for the head and whatever hangs on it, found by walking up the parents.
        bool OnHead(int bone) => bone >= 0 && (bone == neck || OnHead(monster.Bones[bone].Parent));

        Vector3 Stretch(string bone) => OnHead(monster.BoneIndex(bone)) ? new(head) : body;

        // The neck moves with the body, and the rest is measured from it. With tall 2, head 1 and
        // the neck at y = 1, a head point at 1.3 goes to 2.3 and a body point at 0.5 to 1.
        Vector3 Place(Vector3 point, string bone) => pivot * body + (point - pivot) * Stretch(bone);
    }

    /// <summary>Puts a piece on. Pieces are made for a ball of radius 1 around the origin, whose bone is "@".</summary>
    public static void Wear(Sculpture monster, Recipe recipe)
    {
        // Starts with the monster's dyes, so that a role in a piece means the wearer's colour.
        var piece = new Sculpture { Dyes = monster.Dyes, Bones = [new("@", Vector3.Zero, -1)] };
        recipe.Lines.ForEach(piece.Read);

        string slot = recipe.Head.Text(1);
        var (bone, middle, size) = monster.SeatOf(slot);
        // A bone name the monster has already is not added again; the piece's lumps hang on the
        // existing bone.
        foreach (var extra in piece.Bones.Skip(1).Where(extra => monster.BoneIndex(extra.Name) < 0))
            monster.Bones.Add(new(extra.Name, middle + extra.Pivot * size, monster.BoneIndex(Real(piece.Bones[extra.Parent].Name))));

        // Cells grow with the seat but never get finer than the piece asks: a size of 0.5 each way
        // gives 1.2, and 0.4 gives 0.96, raised to 1.
        float coarser = MathF.Max(Vector3.Sum(size) * 0.8f, 1);
        foreach (var shell in piece.Shells)
        {
            var fitted = shell.With(lump => lump.Moved(Vector3.Zero, size, middle) with { Bone = Real(lump.Bone) });
            // The slot replaces the shell's own name, which keeps it out of SeatOf's search.
            monster.Shells.Add(fitted with { Cell = shell.Cell * coarser, Name = slot });
        }

        string Real(string name) => name == "@" ? bone : name;
    }
}
