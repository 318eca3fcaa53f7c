namespace Tools.Maps;

/// <summary>A coloured triangle in the world.</summary>
public sealed class NavDebugHelper(Vector3 a, Vector3 b, Vector3 c, Color color)
{
    public Vector3[] vertices = [a, b, c];
    public Color[] colors = [color, color, color];
}
