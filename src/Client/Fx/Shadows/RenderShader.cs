using Client.Core;
using Engine.Rendering.Materials;
using Engine.Rendering.Views;

namespace Client.Fx.Shadows;

/// <summary>Lets the camera on its object draw flat shapes once more in each frame.</summary>
public sealed class RenderShader : ScriptComponent
{
    /// <summary>Metres from which actors aren't drawn any more.</summary>
    private const float ActorDistance = 10f;

    private Camera? _camera;
    private Shader? _shader;

    public override void OnStart()
    {
        _shader = Shader.Find("Lumivale/Projector Shadow Create");
        _camera = GetComponent<Camera>();
        if (_camera is null)
            return;
        _camera.Enabled = true;
        float[] distances = new float[Layers.Count];
        distances[GameLayers.Player] = distances[GameLayers.Npc] = ActorDistance;
        _camera.LayerCullDistances = distances;
    }

    public override void OnLateFrame()
    {
        if (!_camera.Exists() || !_shader.Exists())
            return;
        _camera.DepthTextures = DepthTextures.None;
        _camera.BackgroundColor = default;
        _camera.Clear = CameraClear.Color;
        _camera.RenderWithShader(_shader, "ShadowPro");
    }
}
