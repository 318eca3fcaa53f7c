using Engine.Rendering.Materials;
using Engine.Rendering.Renderers;
using Engine.Rendering.Views;

namespace Client.Fx.Shadows;

/// <summary>Lets the camera on its object see actors as flat shapes, of which <see cref="AddProjector"/> makes shadows.</summary>
/// <remarks>The actors' own materials stay where they are: the camera alone draws with another shader.</remarks>
/// <param name="actors">The name of the object with the actors.</param>
public abstract class SilhouetteCamera(string actors) : ScriptComponent
{
    private readonly Dictionary<string, MaterialResetValues> _wanted = [];

    /// <summary>Writes values into an actor's material after the next drawing; of two wishes for one material the first counts.</summary>
    public void ResetPlayerMaterial(string materialName, float hit, float fresnelPower, Color mainColor = default, Color fresnelColor = default)
        => _wanted.TryAdd(materialName, new(hit, fresnelPower, mainColor, fresnelColor));

    /// <summary>Forgets what <see cref="ResetPlayerMaterial"/> was asked for.</summary>
    public void ClearResetStatus() => _wanted.Clear();

    public override void OnStart()
    {
        if (Shader.Find("Lumivale/Projector Shadow Create") is { } shader)
            GetComponent<Camera>()?.SetReplacementShader(shader, lastQueue: RenderQueue.FirstTransparent - 1); // glows throw no shadow
    }

    public override void OnAfterRender()
    {
        if (_wanted.Count == 0)
            return;
        foreach (Renderer renderer in GameObject.Find(actors)?.GetComponentsInChildren<Renderer>() ?? [])
        {
            if (renderer.SharedMaterial is { } shared && _wanted.TryGetValue(shared.Name, out MaterialResetValues? values))
                values.Write(renderer.Material!);
        }
        ClearResetStatus();
    }
}
