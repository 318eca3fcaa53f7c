using Engine.Animation;
using Engine.Particles;
using Engine.Rendering.Materials;
using Engine.Rendering.Renderers;

namespace Client.Fx.Surfaces;

/// <summary>Plays effects on the surface of a model: a glow, a tint, a light along the rim. It sits on a child of the model.</summary>
/// <remarks>The clips move the values of the <see cref="MaterialParameters"/> beside it, and it hands these on to the materials.</remarks>
[ForScripts]
public sealed class MaterialFxPlayer : ScriptComponent
{
    private const int Exclusive = 1; // the mode of an effect that ends all others

    /// <summary>A material that has one of these takes part.</summary>
    private static readonly string[] Marks = ["_SelfIlluminateColor", "_colDiffuse", "_RimColor", "_colDiffuseFactor"];

    private readonly List<MaterialFxV2> _activeFx = [];
    private (Material Live, Material Backup)[]? _materials;
    private ClipPlayer? _anim;
    private MaterialParameters? _parameters;
    private int _layerCounter;

    public override void OnCreate()
    {
        _parameters = GameObject.GetOrAddComponent<MaterialParameters>();
        _anim = GameObject.GetOrAddComponent<ClipPlayer>();
        _anim.PlaysAutomatically = false;
    }

    /// <summary>Starts an effect, or starts it over.</summary>
    public void Play(MaterialFxV2 effect)
    {
        if (!_anim.Exists() || !effect.clip.Exists())
            return;
        Enabled = true;
        _materials ??= CollectMaterials();
        if (effect.mode == Exclusive)
            EndAll();
        else
            _layerCounter++;
        if (!_activeFx.Contains(effect))
        {
            NoteOwnValues(effect);
            _activeFx.Add(effect);
        }
        if (_anim.GetState(effect.Name) is null)
            _anim.AddClip(effect.clip, effect.Name);
        ClipState state = _anim.GetState(effect.Name)!;
        (state.WrapMode, state.BlendMode, state.Layer) = (WrapMode.Once, ClipBlend.Blend, _layerCounter);
        _anim.Rewind(effect.Name);
        _anim.Play(effect.Name);
        _anim.Sample(); // the values are still those of the last effect
    }

    /// <summary>Ends an effect; none: all of them.</summary>
    public void Stop(MaterialFxV2? effect)
    {
        if (effect is not null)
            End(effect);
        else
            Rest();
    }

    /// <summary>Gives the model back the whole look that it had before its first effect.</summary>
    /// <param name="destroyBackups">Also forgets that look, and rests.</param>
    public void SetMaterialToOris(bool destroyBackups)
    {
        RestoreAll();
        foreach ((Material live, Material backup) in _materials ?? [])
            live.CopyPropertiesFrom(backup);
        if (!destroyBackups)
            return;
        _materials = null;
        Enabled = false;
    }

    /// <summary>Must be called when the model has got other renderers or materials.</summary>
    public void OnModelChanged()
    {
        SetMaterialToOris(destroyBackups: true);
        _materials = CollectMaterials();
    }

    /// <remarks>Late: the clips have moved by then.</remarks>
    public override void OnLateFrame()
    {
        for (int i = _activeFx.Count - 1; i >= 0; i--)
        {
            if (_anim?.IsPlayingClip(_activeFx[i].Name) != true)
                End(_activeFx[i]);
        }
        foreach (MaterialFxV2 effect in _activeFx)
            Show(effect);
        if (_activeFx.Count == 0)
            Rest();
    }

    public override void OnDisable() => RestoreAll();

    private static bool IsColor(MaterialFxV2 effect, int property) => property < effect.isColor.Length && effect.isColor[property];

    /// <summary>None while there is no model.</summary>
    private (Material Live, Material Backup)[]? CollectMaterials()
        => Transform.Parent?.GetComponentsInChildren<Renderer>()
            .Where(renderer => renderer is not ParticleRenderer && Array.Exists(renderer.SharedMaterials, TakesPart))
            .SelectMany(renderer => renderer.Materials.Where(TakesPart))
            .Select(material => (material!, new Material(material!)))
            .ToArray();

    private static bool TakesPart(Material? material) => material.Exists() && Array.Exists(Marks, material.HasProperty);

    /// <summary>Others may have changed the materials since the backups were made.</summary>
    private void NoteOwnValues(MaterialFxV2 effect)
    {
        foreach (string name in effect.propertyNames)
        {
            if (IsDriven(name))
                continue;
            foreach ((Material live, Material backup) in _materials ?? [])
                backup.SetVector(name, live.GetVector(name));
        }
    }

    private bool IsDriven(string property) => _activeFx.Exists(effect => effect.propertyNames.Contains(property));

    private void Show(MaterialFxV2 effect)
    {
        for (int i = 0; i < effect.propertyNames.Length; i++)
        {
            string name = effect.propertyNames[i];
            Vector4 value = IsColor(effect, i) ? _parameters!.GetColor(name) : new Vector4(_parameters!.GetValue(name));
            foreach ((Material live, _) in _materials ?? [])
                live.SetVector(name, value);
        }
    }

    private void End(MaterialFxV2 effect)
    {
        if (!_activeFx.Remove(effect))
            return;
        _anim?.Stop(effect.Name);
        foreach (string name in effect.propertyNames)
        {
            if (!IsDriven(name))
                Restore(name);
        }
    }

    private void EndAll()
    {
        while (_activeFx.Count > 0)
            End(_activeFx[^1]);
    }

    private void Rest()
    {
        EndAll();
        _layerCounter = 0;
        Enabled = false;
    }

    private void RestoreAll()
    {
        foreach (MaterialFxV2 effect in _activeFx)
            Array.ForEach(effect.propertyNames, Restore);
    }

    private void Restore(string property)
    {
        foreach ((Material live, Material backup) in _materials ?? [])
            live.SetVector(property, backup.GetVector(property));
    }
}
