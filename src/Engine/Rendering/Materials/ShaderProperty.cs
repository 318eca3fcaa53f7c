using Engine.Rendering.Textures;

namespace Engine.Rendering.Materials;

/// <summary>A value that a shader takes from its materials, with what stands in when they set none.</summary>
[ForScripts]
public sealed record ShaderProperty(int Id, PropertyKind Kind, Vector4 DefaultVector, string DefaultTexture)
{
    public string Name => Shader.NameOfProperty(Id);

    internal Texture2D StandInTexture => DefaultTexture switch
    {
        "black" => Texture2D.Black,
        "normal" => Texture2D.FlatNormal,
        "noise" => NoiseTexture.Get(),
        _ => Texture2D.White,
    };

    /// <summary>Begins with a stand-in that takes a while to make.</summary>
    internal void Prepare()
    {
        if (DefaultTexture == "noise")
            NoiseTexture.Prepare();
    }
}
