using Client.Core;
using Engine.Rendering.Materials;
using Engine.Rendering.Views;

namespace Client.Fx.Shadows;

/// <summary>Lets a camera draw flat shapes once more in each frame.</summary>
public sealed class RenderShader : ScriptComponent
{
    /// <summary>Metres from which actors aren't drawn any more.</summary>
    private const float ActorDistance = 10f;

    /// <summary>None: the one on the same object, which then draws actors only from near.</summary>
    public Camera? camera;

    /// <summary>Draws the shapes; the usual one when none is set.</summary>
    public Shader? replacementShader;

    public override void OnStart()
    {
        replacementShader = replacementShader.IfExists() ?? Shader.Find("Lumivale/Projector Shadow Create");
        if (camera.Exists())
            return;
        camera = GetComponent<Camera>();
        if (camera is null)
            return;
        camera.Enabled = true;
        float[] distances = new float[Layers.Count];
        distances[GameLayers.Player] = distances[GameLayers.Npc] = ActorDistance;
        camera.LayerCullDistances = distances;
    }

    public override void OnLateFrame()
    {
        if (!camera.Exists() || !replacementShader.Exists())
            return;
        camera.DepthTextures = DepthTextures.None;
        camera.BackgroundColor = default;
        camera.Clear = CameraClear.Color;
        camera.RenderWithShader(replacementShader, "ShadowPro");
    }
}
