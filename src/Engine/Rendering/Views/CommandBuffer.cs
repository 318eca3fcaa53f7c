using Engine.Rendering.Materials;
using Engine.Rendering.Textures;

namespace Engine.Rendering.Views;

/// <summary>Steps that a camera carries out in the middle of its drawing.</summary>
[NotForScripts]
public sealed class CommandBuffer
{
    private readonly List<Action<RenderTexture>> _steps = [];

    public string Name { get; set; } = "";

    /// <summary>Copies what is being drawn at that moment into a texture.</summary>
    public void CopyActiveTarget(RenderTexture target) => _steps.Add(active => Graphics.Copy(active, target));

    public void SetGlobalTexture(string name, Texture texture) => _steps.Add(_ => Shader.SetGlobalTexture(name, texture));

    internal void Run(RenderTexture active)
    {
        foreach (Action<RenderTexture> step in _steps)
            step(active);
    }
}
