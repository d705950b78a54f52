namespace Stage;

/// <summary>The bones of one monster. Moves bend them from rest, then <see cref="Solve"/> gives the skin its matrices.</summary>
public sealed class Rig
{
    readonly Vector3[] turn, shift, scale;
    readonly Dictionary<string, int[]> chains;
    readonly Dictionary<string, (int Left, int Right)> pairs = [];

    public Figure Figure { get; }

    public Matrix4x4[] Matrices { get; }

    /// <summary>How much of each following bend counts; two moves whose weights add up to 1 are blended.</summary>
    public float Weight { get; set; } = 1;

    public Rig(Figure figure)
    {
        var bones = figure.Bones;
        Figure = figure;
        turn = new Vector3[bones.Length];
        shift = new Vector3[bones.Length];
        scale = new Vector3[bones.Length];
        Matrices = new Matrix4x4[bones.Length];

        // tail1, tail2 and tail3 answer together to "tail"; tenta1L and tenta2L to "tentaL".
        chains = Enumerable.Range(0, bones.Length)
            .GroupBy(i => string.Concat(bones[i].Name.Where(letter => !char.IsDigit(letter))))
            .ToDictionary(chain => chain.Key, chain => chain.ToArray());
        foreach (var (name, left) in chains)
            if (name.EndsWith('L') && chains.TryGetValue(name[..^1] + "R", out var right)) pairs[name[..^1]] = (left[0], right[0]);
        Rest();
    }

    public void Rest()
    {
        Array.Clear(turn);
        Array.Clear(shift);
        Array.Fill(scale, Vector3.One);
        Weight = 1;
    }

    /// <summary>Turns a bone in degrees: x nods forward, y looks to its left, z tips to its right side.</summary>
    public void Bend(string bone, float x, float y = 0, float z = 0)
    {
        if (chains.TryGetValue(bone, out var links)) Turn(links[0], x, y, z);
    }

    /// <summary>Bends a left bone and its right twin as mirror images.</summary>
    public void BendPair(string bone, float x, float y = 0, float z = 0)
    {
        if (!pairs.TryGetValue(bone, out var pair)) return;
        Turn(pair.Left, x, y, z);
        Turn(pair.Right, x, -y, -z);
    }

    /// <summary>Sends a wave down a chain: every link follows the one before it a little later.</summary>
    public void Wave(string chain, float phase, float swing, float nod)
    {
        if (!chains.TryGetValue(chain, out var links)) return;
        for (int i = 0; i < links.Length; i++) Turn(links[i], nod * MathF.Cos(phase - i * 0.9f), swing * MathF.Sin(phase - i * 0.9f), 0);
    }

    /// <summary>Moves the whole figure.</summary>
    public void Shift(float x, float y, float z) => shift[0] += new Vector3(x, y, z) * Weight;

    /// <summary>Stretches the whole figure upwards (above 1) or flattens it; its volume stays the same.</summary>
    public void Stretch(float height)
    {
        height = float.Lerp(1, height, Weight);
        float side = 1 / MathF.Sqrt(height);
        scale[0] *= new Vector3(side, height, side);
    }

    public void Solve()
    {
        for (int i = 0; i < Matrices.Length; i++)
        {
            var bone = Figure.Bones[i];
            var own = Matrix4x4.CreateTranslation(-bone.Pivot)
                * Matrix4x4.CreateScale(scale[i])
                * Matrix4x4.CreateFromYawPitchRoll(turn[i].Y, turn[i].X, turn[i].Z)
                * Matrix4x4.CreateTranslation(bone.Pivot + shift[i]);
            Matrices[i] = bone.Parent < 0 ? own : own * Matrices[bone.Parent];
        }
    }

    /// <summary>Where a socket is now, in the figure's own space.</summary>
    public Vector3 Follow(Socket socket) => Vector3.Transform(socket.Point, Matrices[socket.Bone]);

    void Turn(int bone, float x, float y, float z) => turn[bone] += Vector3.DegreesToRadians(new(x, y, z)) * Weight;
}
