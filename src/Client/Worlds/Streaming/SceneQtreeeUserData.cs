using Client.Worlds.MapData;

namespace Client.Worlds.Streaming;

/// <summary>An object of the map that is loaded while the player is near.</summary>
[ForScripts]
public sealed class SceneQtreeeUserData
{
    /// <summary>The place of its entry in the map's data, counted from 1.</summary>
    public int gridIndex;
    public DynamicObjType Type;
    public Bounds bounds;

    public Vector3 GetCenter() => bounds.Center;

    /// <summary>Half of the size.</summary>
    public Vector3 GetExtends() => bounds.Extents;

    /// <summary>For scripts that load something of their own; the system does nothing here.</summary>
    public void SwapIn() { }

    /// <summary>For scripts that unload something of their own; the system does nothing here.</summary>
    public void SwapOut() { }
}
