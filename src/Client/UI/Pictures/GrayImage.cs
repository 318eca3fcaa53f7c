using Engine.Rendering.Materials;
using Engine.UI.Elements;

namespace Client.UI.Pictures;

/// <summary>Shows the image of its object in grey until it is told otherwise.</summary>
[ForScripts]
public sealed class GrayImage : ScriptComponent
{
    public Material? DefaultGrayMaterial;

    /// <summary>For pictures whose alpha is a texture of its own.</summary>
    public Material? ETC1GrayMaterial;

    /// <summary>What the image was drawn with before it went grey.</summary>
    public Material? Normal;

    private Image? _image;

    private bool IsGray => _image?.Material is { } material && (material == DefaultGrayMaterial || material == ETC1GrayMaterial);

    public override void OnStart()
    {
        _image = GetComponent<Image>();
        if (!Normal.Exists() || !IsGray) // else it is the copy of one that is grey already
            ResetMaterial();
    }

    /// <summary>Makes the image grey.</summary>
    public void ResetMaterial()
    {
        if (!_image.Exists())
            return;
        Normal = _image.Material;
        TryMakeGray();
    }

    /// <summary>Makes the image grey, and changes the grey of all images that share the material.</summary>
    /// <param name="saturation">How much of the colours is left, from 0.</param>
    /// <param name="color">What the grey is tinted with.</param>
    public void SetParameter(float saturation, Color color)
    {
        if (!TryMakeGray() || _image!.Material is not { } material)
            return;
        material.SetColor("_Color1", color);
        material.SetFloat("_SaturationScale", saturation);
    }

    /// <summary>Gives the image its colours back.</summary>
    public void ReSetParameter() => _image.IfExists()?.Material = Normal;

    private bool TryMakeGray()
    {
        if (!_image.Exists() || _image.OverrideSprite is not { } sprite)
            return false;
        _image.Material = sprite.AlphaTexture.Exists() ? ETC1GrayMaterial : DefaultGrayMaterial;
        return true;
    }
}
