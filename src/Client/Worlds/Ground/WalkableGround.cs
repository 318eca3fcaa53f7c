namespace Client.Worlds.Ground;

/// <summary>Part of a map: opens its walkable ground when the map comes into the scene.</summary>
public sealed class WalkableGround : Component
{
    /// <summary>The file that the packer has made from the map, such as "maps/isle.ground".</summary>
    public string file = "";

    public override void OnCreate() => NavNative.MapLoadBin(file);
}
