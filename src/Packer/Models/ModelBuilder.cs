using System.Numerics;
using Engine.Maths;
using Engine.Rendering.Meshes;
using Packer.Painting;

namespace Packer.Models;

/// <summary>Builds a model from coloured faces. Every face has corners of its own, so its edges show.</summary>
internal sealed class ModelBuilder
{
    private readonly List<Vector3> _corners = [];
    private readonly List<Vector3> _normals = [];
    private readonly List<Color32> _colors = [];
    private readonly List<BoneWeight> _weights = [];

    /// <summary>Where the shapes that follow are put.</summary>
    public Matrix4x4 Placement { get; set; } = Matrix4x4.Identity;

    /// <summary>The alpha of the corners that follow, from their place in the model: how much the wind moves plants, or lanterns light the ground. None: 0.</summary>
    public Func<Vector3, float>? Alpha { get; set; }

    /// <summary>Which bones move the corners that follow, from their place in the model; none for a model without bones.</summary>
    public Func<Vector3, BoneWeight>? Bones { get; set; }

    /// <summary>Adds a face whose corners run clockwise as seen from outside.</summary>
    public ModelBuilder Triangle(Vector3 a, Vector3 b, Vector3 c, Color colorA, Color colorB, Color colorC)
    {
        (a, b, c) = (Vector3.Transform(a, Placement), Vector3.Transform(b, Placement), Vector3.Transform(c, Placement));
        Vector3 normal = Vector3.Cross(b - a, c - a).Normalized();
        Add(a, normal, colorA);
        Add(b, normal, colorB);
        Add(c, normal, colorC);
        return this;
    }

    public ModelBuilder Triangle(Vector3 a, Vector3 b, Vector3 c, Color color) => Triangle(a, b, c, color, color, color);

    public ModelBuilder Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Color color)
        => Triangle(a, b, c, color).Triangle(a, c, d, color);

    public ModelBuilder Box(Vector3 min, Vector3 max, Color color)
    {
        Vector3 a = min, b = new(max.X, min.Y, min.Z), c = new(max.X, min.Y, max.Z), d = new(min.X, min.Y, max.Z);
        Vector3 e = new(min.X, max.Y, min.Z), f = new(max.X, max.Y, min.Z), g = max, h = new(min.X, max.Y, max.Z);
        return Quad(a, e, f, b, color).Quad(b, f, g, c, color).Quad(c, g, h, d, color).Quad(d, h, e, a, color)
            .Quad(e, h, g, f, color).Quad(a, b, c, d, color);
    }

    /// <summary>Turns a profile about the y axis: a post, a bowl, a roof.</summary>
    /// <param name="profile">Radius, height and colour, from the bottom up.</param>
    /// <param name="sides">4 gives a square.</param>
    /// <param name="turn">In fractions of a side.</param>
    public ModelBuilder Lathe(ReadOnlySpan<(float Radius, float Height, Color Color)> profile, int sides, float turn = 0f)
    {
        for (int ring = 0; ring + 1 < profile.Length; ring++)
        {
            (float lowRadius, float low, Color lowColor) = profile[ring];
            (float highRadius, float high, Color highColor) = profile[ring + 1];
            for (int side = 0; side < sides; side++)
            {
                Vector3 from = Around(side + turn, sides), to = Around(side + 1 + turn, sides);
                Vector3 a = from * lowRadius + Axis.Up * low, b = from * highRadius + Axis.Up * high;
                Vector3 c = to * highRadius + Axis.Up * high, d = to * lowRadius + Axis.Up * low;
                if (highRadius > 0f)
                    Triangle(a, b, c, lowColor, highColor, highColor);
                if (lowRadius > 0f)
                    Triangle(a, c, d, lowColor, highColor, lowColor);
            }
        }
        return this;
    }

    /// <summary>A rough ball: a crown of leaves, a rock, a cloud.</summary>
    /// <param name="radii">Its half sizes.</param>
    /// <param name="roughness">How far its corners stray, in fractions of its size.</param>
    /// <param name="seed">Another number gives another form.</param>
    /// <param name="rows">Rows of faces from a pole to the equator.</param>
    public ModelBuilder Blob(Vector3 center, Vector3 radii, float roughness, int seed, Color top, Color bottom, int rows = 3)
    {
        Vector3 up = Axis.Up, right = Axis.Right, ahead = Axis.Forward;
        foreach (float side in (ReadOnlySpan<float>)[1f, -1f])
        {
            Vector3 pole = up * side;
            Cover(pole, ahead * side, right);
            Cover(pole, right, -ahead * side);
            Cover(pole, -ahead * side, -right);
            Cover(pole, -right, ahead * side);
        }
        return this;

        void Cover(Vector3 a, Vector3 b, Vector3 c)
        {
            for (int row = 0; row < rows; row++)
            {
                for (int column = 0; column <= row; column++)
                {
                    Face(At(row, column), At(row + 1, column), At(row + 1, column + 1));
                    if (column < row)
                        Face(At(row, column), At(row + 1, column + 1), At(row, column + 1));
                }
            }

            Vector3 At(int row, int column) => (a * (rows - row) + b * (row - column) + c * column).Normalized();
        }

        void Face(Vector3 a, Vector3 b, Vector3 c)
        {
            Color Shade(Vector3 normal) => Color.Lerp(bottom, top, normal.Y * 0.5f + 0.5f);
            Triangle(Rough(a), Rough(b), Rough(c), Shade(a), Shade(b), Shade(c));
        }

        Vector3 Rough(Vector3 direction)
        {
            Vector3 cell = direction * 7f;
            float stray = Noise.At((int)MathF.Round(cell.X), (int)MathF.Round(cell.Y) * 31 + (int)MathF.Round(cell.Z), seed) * 2f - 1f;
            return center + direction * radii * (1f + stray * roughness);
        }
    }

    public Mesh ToMesh() => new()
    {
        Vertices = [.. _corners],
        Normals = [.. _normals],
        Colors = [.. _colors],
        BoneWeights = [.. _weights],
        Triangles = [.. Enumerable.Range(0, _corners.Count)],
    };

    private static Vector3 Around(float side, int sides)
    {
        (float sine, float cosine) = MathF.SinCos(side / sides * MathF.Tau);
        return new(cosine, 0f, sine);
    }

    private void Add(Vector3 corner, Vector3 normal, Color color)
    {
        _corners.Add(corner);
        _normals.Add(normal);
        if (Bones is not null)
            _weights.Add(Bones(corner));
        _colors.Add(color.WithAlpha(Scalar.Clamp01(Alpha?.Invoke(corner) ?? 0f)));
    }
}
