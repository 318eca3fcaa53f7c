namespace Client.Worlds.Streaming;

/// <summary>What an area says about a group of renderers while the viewer is in it.</summary>
public enum CullingOptions_Auto
{
    /// <summary>Nothing.</summary>
    _,

    /// <summary>Show it, unless another area always hides it.</summary>
    Show,

    AlwaysHide,
}
