using Engine.Maths;

namespace Packer.Painting;

/// <summary>Pictures that say for each colour what becomes of it, for image effects that look colours up.</summary>
internal static class ColorTable
{
    private const int Size = 16;

    /// <summary>A square for each step of blue, in it red to the right and green upwards.</summary>
    public static Picture Of(Func<Color, Color> change) => new Picture(Size * Size, Size).Fill(point =>
    {
        const float last = Size - 1f;
        (int blue, int red) = int.DivRem((int)point.X, Size);
        return change(new(red / last, (last - (int)point.Y) / last, blue / last));
    });
}
