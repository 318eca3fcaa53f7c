namespace Client.Core;

/// <summary>The layers of this game, beside the engine's own in <see cref="Layers"/>.</summary>
[ForScripts]
public static class GameLayers
{
    public const int Terrain = 8;
    public const int Building = 9;
    public const int Player = 10;
    public const int Npc = 11;
    public const int UICamera = 12;
    public const int Matter = 13;
    public const int SmallBuilding = 14;
    public const int Fx = 15;
    public const int FxCg = 16;
    public const int HostPlayer = 17;
    public const int UIForever = 18;
    public const int UIModel1 = 19;
    public const int UI2 = 20;
    public const int Sky = 21;
    public const int Grass = 22;
    public const int Ground = 23;
    public const int AfterImages = 24; // has no name
    public const int SkipCg = 27;
    public const int Cg = 28;
    public const int UICg = 29;
    public const int PateText = 30;
    public const int Invisible = 31;

    /// <summary>Makes their names known to scenes and scripts; before the first scene is read.</summary>
    [NotForScripts]
    public static void Install() => Layers.SetNames(
        (Terrain, "Terrain"), (Building, "Building"), (Player, "Player"), (Npc, "NPC"), (UICamera, "UI_Camera"), (Matter, "Matter"),
        (SmallBuilding, "SmallBuilding"), (Fx, "FX"), (FxCg, "FXCG"), (HostPlayer, "HostPlayer"), (UIForever, "UI_Forever"),
        (UIModel1, "UI_Model1"), (UI2, "UI2"), (Sky, "Sky"), (Grass, "Grass"), (Ground, "Ground"), (SkipCg, "SKIP_CG"), (Cg, "CG"),
        (UICg, "UICG"), (PateText, "PateText"), (Invisible, "Invisible"));
}
