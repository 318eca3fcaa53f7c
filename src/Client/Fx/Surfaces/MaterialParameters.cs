using System.Reflection;
using Engine.Animation;

namespace Client.Fx.Surfaces;

/// <summary>The values that the clips of <see cref="MaterialFxPlayer"/> change; each is named like the shader property it goes to.</summary>
public sealed class MaterialParameters : ScriptComponent
{
    public static readonly string[] colorNames = NamesOf(typeof(Color));
    public static readonly string[] floatNames = NamesOf(typeof(float));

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
    public Color GetColor(string name) => colorNames.Contains(name) ? (Color)Read(name) : new(1f, 0f, 1f);

    /// <summary>0 for a name that isn't one of <see cref="floatNames"/>.</summary>
    public float GetValue(string name) => floatNames.Contains(name) ? Read(name).X : 0f;

    public bool IsColorProperity(string name) => colorNames.Contains(name);

    private static string[] NamesOf(Type type)
        => [.. typeof(MaterialParameters).GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly)
            .Where(field => field.FieldType == type)
            .Select(field => field.Name)];

    private Vector4 Read(string name) => AnimatedMember.Find(typeof(MaterialParameters), name)!.Read(this);
}
