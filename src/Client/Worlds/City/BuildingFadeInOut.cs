/*
 * Swaps the renderer's shared materials for copies with a dissolve shader when the object comes
 * into view, raises their factor in fixed steps and then puts the saved ones back. OnStart saves
 * the materials, without which OnVisible does nothing; OnVisible begins a fade and OnFixedStep
 * advances it. Reaching the end, leaving the view and being disabled lead alike to EndFade.
 */
using Engine.Rendering.Materials;
using Engine.Rendering.Renderers;

namespace Client.Worlds.City;

/// <summary>Lets the mesh on its object fade in whenever it comes into view.</summary>
public sealed class BuildingFadeInOut : ScriptComponent
{
    /// <summary>What a fixed step adds; a fade takes twelve.</summary>
    private const float Step = 0.084f;

    /// <summary>Less would hardly be seen.</summary>
    private const float Faintest = 0.2f;

    private MeshRenderer? _renderer;
    private Material?[]? _savedMaterials, _fadeMaterials;
    private float _progress;
    private bool _isFading;

    public FadeType _fadetype;

    public override void OnStart()
    {
        _renderer = GetComponent<MeshRenderer>();
        if (_renderer?.SharedMaterial.Exists() == true)
            _savedMaterials = _renderer.SharedMaterials;
        if (_renderer?.IsVisible == true) // seen before this started
            OnVisible();
    }

    public override void OnVisible()
    {
        // The copies are made for the first fade and kept for later ones. When the shader isn't
        // found they stay null, so the next call searches again.
        if (!IsActiveAndEnabled || _savedMaterials is null || (_fadeMaterials ??= MakeFadeMaterials()) is null)
            return;
        _progress = 0f;
        _isFading = true;
        _renderer!.SharedMaterials = _fadeMaterials!;
        SetFactor(0f);
    }

    public override void OnFixedStep()
    {
        if (!_isFading)
            return;
        _progress += Step;
        // Steps 1 and 2 reach 0.084 and 0.168, both raised to 0.2; step 12 reaches 1.008, which is
        // cut to 1 and ends the fade.
        SetFactor(Math.Clamp(_progress, Faintest, 1f));
        if (_progress >= 1f)
            EndFade();
    }

    public override void OnInvisible() => EndFade();

    public override void OnDisable() => EndFade();

    private Material?[]? MakeFadeMaterials()
    {
        string kind = _fadetype switch
        {
            FadeType.cutoff => "CutOff",
            FadeType.treeleaf => "Tree_Leaf",
            FadeType.transparentcutoff => "TransparentCutoff2",
            _ => "",
        };
        return Shader.Find($"Lumivale/BuildingFadeInOut{kind}") is { } shader ? Array.ConvertAll(_savedMaterials!, saved => Copy(saved, shader)) : null;
    }

    private static Material? Copy(Material? source, Shader shader)
    {
        if (!source.Exists())
            return null;
        Material copy = new(shader);
        copy.CopyPropertiesFrom(source);
        return copy;
    }

    private void SetFactor(float factor)
    {
        foreach (Material? material in _fadeMaterials!)
            material?.SetFloat("_DissolveFactor", factor);
    }

    private void EndFade()
    {
        if (_isFading && _renderer.Exists())
            _renderer.SharedMaterials = _savedMaterials!;
        _isFading = false;
    }
}
