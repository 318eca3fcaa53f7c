using Engine.Rendering.Materials;

namespace Engine.Rendering.Effects;

/// <summary>Changes the picture of the camera on its object by a shader of its own.</summary>
/// <remarks>Most are off until somebody switches them on, however they were saved.</remarks>
/// <param name="path">The shader, unless a file names another.</param>
[ForScripts]
public abstract class ImageEffect(string path) : ScriptComponent
{
    private Material? _material;

    [NotForScripts]
    public Shader? m_Shader;

    /// <summary>None when it is missing.</summary>
    public Shader? shader => m_Shader.Exists() ? m_Shader : m_Shader = Shader.Find(path);

    protected internal Material? Material
        => _material.Exists() ? _material : _material = ImageEffectSupport.CreateMaterial(shader);

    /// <summary>An effect that the device can't show stays off.</summary>
    public override void OnStart()
    {
        if (Material is null)
            Enabled = false;
    }

    public override void OnDestroy() => _material?.DestroyNow();
}
