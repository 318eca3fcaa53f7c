namespace Engine.Rendering.Views;

/// <summary>Extra pictures that a camera makes for its shaders and image effects.</summary>
[Flags]
public enum DepthTextures
{
    None = 0,

    /// <summary>The distance of each pixel, in the global texture "_CameraDepthTexture".</summary>
    Depth = 1,
}
