namespace Engine.Rendering.Views;

/// <summary>When a <see cref="CommandBuffer"/> runs.</summary>
public enum CameraEvent
{
    /// <summary>After the depth texture is finished, before colours are drawn.</summary>
    AfterDepthTexture = 1,
}
