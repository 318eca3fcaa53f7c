namespace Client.Res.Files;

/// <summary>Marks a scene object with the bundle it comes from, for the data of scenes that load in parts.</summary>
public sealed class PrefabABPath : Component
{
    public string AssertBundlePath = "";
}
