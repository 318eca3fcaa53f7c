namespace Engine.Scene;

/// <summary>The 32 layers: one number a scene object, used by drawing and by ray tests alike.</summary>
public static class Layers
{
    public const int Default = 0;
    public const int TransparentFx = 1;
    public const int IgnoreRaycast = 2;
    public const int Water = 4;
    public const int UI = 5;
    public const int Terrain = 8;
    public const int Building = 9;
    public const int Player = 10;
    public const int Npc = 11;
    public const int HostPlayer = 17;
    public const int UIForever = 18;
    public const int UIModel1 = 19;
    public const int UI2 = 20;
    public const int Ground = 23;
    public const int Invisible = 31;

    public const int Count = 32;

    /// <summary>Every layer.</summary>
    public const int All = -1;

    private static readonly string[] Names =
    [
        "Default", "TransparentFX", "Ignore Raycast", "", "Water", "UI", "", "",
        "Terrain", "Building", "Player", "NPC", "UI_Camera", "Matter", "SmallBuilding", "FX",
        "FXCG", "HostPlayer", "UI_Forever", "UI_Model1", "UI2", "Sky", "Grass", "Ground",
        "", "", "", "SKIP_CG", "CG", "UICG", "PateText", "Invisible",
    ];

    /// <summary>The number of a layer, or -1 when no layer has the name.</summary>
    public static int FromName(string name) => name.Length == 0 ? -1 : Array.IndexOf(Names, name);

    /// <summary>The name of a layer; empty when it has none.</summary>
    public static string NameOf(int layer) => layer is >= 0 and < Count ? Names[layer] : "";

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
