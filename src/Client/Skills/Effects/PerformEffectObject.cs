using Client.Cameras;
using Client.Skills.Acts;
using Client.Skills.Acts.Events;
using Client.Skills.Units;

namespace Client.Skills.Effects;

/// <summary>Remembers where an effect of an act is to appear, and makes copies of it there.</summary>
/// <remarks>The place is a hidden object in the scene, so that editors can move it.</remarks>
public sealed class PerformEffectObject
{
    private GameObject? _template;

    /// <summary>Stands where the effect will stand; none without a template.</summary>
    public GameObject? Marker { get; private set; }

    /// <summary>Takes a place at a point of a unit's model, and moves with it.</summary>
    public void PlaceAtBindPoint(GameObject? template, SkillPreviewActorBuilder unit, SkillEffectData effect)
        => PlaceUnder(template, unit.FindBone(effect.BindPoint), effect.Position, effect.Rotation, effect.Scale);

    /// <param name="parent">What the place moves with; none: it stays where it is in the world.</param>
    /// <param name="localPosition">From the parent.</param>
    /// <param name="localEuler">In degrees.</param>
    public void PlaceUnder(GameObject? template, Transform? parent, Vector3 localPosition, Vector3 localEuler, Vector3 localScale)
    {
        Release();
        _template = template;
        if (!template.Exists())
            return;
        Marker = new(template.Name);
        Marker.Transform.SetParent(parent);
        Marker.Transform.LocalPosition = localPosition;
        Marker.Transform.LocalEulerAngles = localEuler;
        Marker.Transform.LocalScale = localScale;
        Marker.SetActive(false);
    }

    /// <summary>Takes a place in front of a unit as it stands now.</summary>
    /// <param name="offset">To the right and ahead; the height is the unit's.</param>
    /// <param name="euler">Degrees to turn it from the unit's direction.</param>
    public void PlaceInFront(GameObject? template, SkillPreviewActorBuilder unit, Vector3 offset, Vector3 euler)
        => PlaceUnder(
            template, null, unit.GetWorldPosition() + unit.GetForward() * offset.Z + unit.GetRight() * offset.X,
            (Rotations.FromEuler(euler) * unit.GetModelObject().Transform.Rotation).ToEuler(), Vector3.One);

    /// <summary>Takes a place before the camera, and moves with it.</summary>
    public void PlaceUnderCamera(GameObject? template, SkillEffectData effect)
        => PlaceUnder(template, CameraMgr.Instance?.GetCamera()?.Transform, effect.Position, effect.Rotation, effect.Scale);

    public void PlaceInWorld(GameObject? template, SkillEffectData effect)
        => PlaceUnder(template, null, effect.Position, effect.Rotation, effect.Scale);

    /// <summary>Makes a copy at the place, which moves with what the place moves with.</summary>
    /// <returns>None without a template.</returns>
    public GameObject? Spawn(bool lowDetail)
    {
        if (!_template.Exists() || !Marker.Exists())
            return null;
        Transform marker = Marker.Transform;
        GameObject copy = ChooseDetail(_template, lowDetail).Clone(marker); // asleep there, so that nothing starts elsewhere
        copy.Transform.LocalPosition = marker.LocalPosition;
        copy.Transform.LocalRotation = marker.LocalRotation;
        copy.Transform.LocalScale = marker.LocalScale;
        copy.Transform.SetParent(marker.Parent, keepWorldPlacement: false);
        copy.SetActive(true);
        return copy;
    }

    /// <summary>Makes a copy at the place, which stays there.</summary>
    /// <inheritdoc cref="Spawn"/>
    public GameObject? SpawnInWorld(bool lowDetail)
    {
        GameObject? copy = Spawn(lowDetail);
        copy?.Transform.SetParent(null);
        return copy;
    }

    /// <summary>The simple variant of an effect if that is wanted and there is one, else the effect itself.</summary>
    public static GameObject ChooseDetail(GameObject template, bool lowDetail)
        => lowDetail && SkillActFactory.FindAsset<GameObject>(SkillActFactory.LeftName(template.Name)) is { } simple ? simple : template;

    /// <summary>Stands to its parent as another object does to its own.</summary>
    public void CopyPlacementFrom(GameObject? other)
    {
        if (!Marker.Exists() || !other.Exists())
            return;
        Marker.Transform.LocalPosition = other.Transform.LocalPosition;
        Marker.Transform.LocalRotation = other.Transform.LocalRotation;
        Marker.Transform.LocalScale = other.Transform.LocalScale;
    }

    /// <summary>Notes in a record where the place is, which an editor may have moved.</summary>
    public void StoreLocalPlacement(SkillEffectData effect)
    {
        if (!Marker.Exists())
            return;
        Transform marker = Marker.Transform;
        (effect.Position, effect.Rotation, effect.Scale) = (marker.LocalPosition, marker.LocalEulerAngles, marker.LocalScale);
    }

    /// <inheritdoc cref="StoreLocalPlacement"/>
    public void StoreWorldPlacement(SkillEffectData effect)
    {
        StoreLocalPlacement(effect);
        if (Marker.Exists())
            effect.Position = Marker.Transform.Position;
    }

    /// <summary>Gives the place up. Copies stay.</summary>
    public void Release()
    {
        Marker?.Destroy();
        Marker = null;
    }
}
