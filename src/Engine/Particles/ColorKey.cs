namespace Engine.Particles;

/// <summary>A colour at a moment from 0 to 1; between two keys the colours blend.</summary>
[ForScripts]
public struct ColorKey
{
    public float Time;
    public Color Color;
}
