namespace Engine.UI.Layout;

/// <summary>Room left free along the edges. A shared object: whoever holds it sees changes.</summary>
[ForScripts]
public sealed class Padding
{
    public int Left;
    public int Right;
    public int Top;
    public int Bottom;

    public Padding() { }

    public Padding(int left, int right, int top, int bottom) => (Left, Right, Top, Bottom) = (left, right, top, bottom);

    public int Horizontal => Left + Right;

    public int Vertical => Top + Bottom;
}
