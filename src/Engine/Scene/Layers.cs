namespace Engine.Scene;

/// <summary>The 32 layers: one number a scene object, used by drawing and by ray tests alike.</summary>
[ForScripts]
public static class Layers
{
    public const int Default = 0;
    public const int TransparentFx = 1;
    public const int IgnoreRaycast = 2;
    public const int Water = 4;
    public const int UI = 5;

    public const int Count = 32;

    /// <summary>Every layer.</summary>
    public const int All = -1;

    private static readonly string[] Names = new string[Count];

    static Layers() => SetNames((Default, "Default"), (TransparentFx, "TransparentFX"), (IgnoreRaycast, "Ignore Raycast"), (Water, "Water"), (UI, "UI"));

    /// <summary>Names the layers that a game uses beside these.</summary>
    [NotForScripts]
    public static void SetNames(params ReadOnlySpan<(int Layer, string Name)> names)
    {
        foreach ((int layer, string name) in names)
            Names[layer] = name;
    }

    /// <summary>The number of a layer, or -1 when no layer has the name.</summary>
    public static int FromName(string name) => name.Length == 0 ? -1 : Array.IndexOf(Names, name);

    public static int MaskOf(int layer) => 1 << layer;

    /// <summary>The bits of some layers by name; an unknown name adds nothing.</summary>
    public static int Mask(params ReadOnlySpan<string> names)
    {
        int mask = 0;
        foreach (string name in names)
        {
            int layer = FromName(name);
            if (layer >= 0)
                mask |= 1 << layer;
        }
        return mask;
    }
}
