namespace Client.Fx.Surfaces;

/// <summary>The values that the clips of <see cref="MaterialFxPlayer"/> change; each is named like the shader property it goes to.</summary>
public sealed class MaterialParameters : ScriptComponent
{
    public static readonly string[] colorNames =
        [nameof(_colDiffuse), nameof(_colAmbient2), nameof(_colMtlSpecular), nameof(_RimColor), nameof(_colAniso), nameof(_SelfIlluminateColor), nameof(_colDiffuseFactor)];

    public static readonly string[] floatNames =
        [nameof(_fDiffusePower), nameof(_SpecularMultiple), nameof(_RimSpecular), nameof(_RimDiffuse), nameof(_Roughness), nameof(_AnisoMultiple), nameof(_SelfIlluminated)];

    public Color _colDiffuse;
    public Color _colAmbient2;
    public float _fDiffusePower;
    public float _SpecularMultiple;
    public Color _colMtlSpecular;
    public Color _RimColor;
    public float _RimSpecular;
    public float _RimDiffuse;
    public float _Roughness;
    public Color _colAniso;
    public float _AnisoMultiple;
    public Color _SelfIlluminateColor;
    public float _SelfIlluminated;
    public Color _colDiffuseFactor;

    /// <summary>Loud pink for a name that isn't one of <see cref="colorNames"/>.</summary>
    public Color GetColor(string name) => name switch
    {
        nameof(_colDiffuse) => _colDiffuse,
        nameof(_colAmbient2) => _colAmbient2,
        nameof(_colMtlSpecular) => _colMtlSpecular,
        nameof(_RimColor) => _RimColor,
        nameof(_colAniso) => _colAniso,
        nameof(_SelfIlluminateColor) => _SelfIlluminateColor,
        nameof(_colDiffuseFactor) => _colDiffuseFactor,
        _ => new(1f, 0f, 1f),
    };

    /// <summary>0 for a name that isn't one of <see cref="floatNames"/>.</summary>
    public float GetValue(string name) => name switch
    {
        nameof(_fDiffusePower) => _fDiffusePower,
        nameof(_SpecularMultiple) => _SpecularMultiple,
        nameof(_RimSpecular) => _RimSpecular,
        nameof(_RimDiffuse) => _RimDiffuse,
        nameof(_Roughness) => _Roughness,
        nameof(_AnisoMultiple) => _AnisoMultiple,
        nameof(_SelfIlluminated) => _SelfIlluminated,
        _ => 0f,
    };

    public bool IsColorProperity(string name) => colorNames.Contains(name);
}
