using Engine.Rendering.Views;

namespace Engine.Rendering.Effects;

/// <summary>Lets the camera on its object make the depth texture that some shaders and image effects read.</summary>
[ForScripts]
public sealed class EnableDepthBuffer : ScriptComponent
{
    public bool enable = true;

    public override void OnStart()
    {
        if (enable)
            GetComponent<Camera>()?.DepthTextures |= DepthTextures.Depth;
    }
}
