using Engine.Rendering.Views;

namespace Client.Worlds.Skies;

/// <summary>Keeps a sky over the main camera, at its own height.</summary>
public sealed class SkyBoxBehavior : ScriptComponent
{
    public override void OnFrame()
    {
        if (Camera.Main is { } camera)
            Transform.Position = camera.Transform.Position with { Y = Transform.Position.Y };
    }
}
