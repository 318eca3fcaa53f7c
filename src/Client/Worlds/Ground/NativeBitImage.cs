namespace Client.Worlds.Ground;

/// <summary>The current map as a grid of free and blocked cells, each a metre wide.</summary>
public static class NativeBitImage
{
    /// <summary>Whether the cell around a point of the ground is free.</summary>
    public static bool GetPixel(float x, float z) => NavNative.Module.exp_GetPixel(x, z);
}
