using Client.Skills.Acts.Events;
using Client.Skills.Acts.Records;
using Client.Skills.Effects;
using Client.Skills.Units;
using Engine.Assets;

namespace Client.Skills.Acts;

/// <remarks>What belongs to each kind of event: the record in the file, and the class that plays it.</remarks>
public static partial class SkillActFactory
{
    private static readonly Dictionary<PerformEventKind, KindEntry> Kinds = new KindEntry[]
    {
        Kind<SkillActionActorEffectData>((data, owner) => new SkillActionActorEffect(data, owner)),
        Kind<PerformAnimationData>((data, owner) => new PerformAnimation(data, owner)),
        Kind<CameraAnimPerformData>((data, owner) => new CameraAnimPerform(data, owner)),
        Kind<SkillAudioEventData>((data, owner) => new SkillAudioEvent(data, owner)),
        Kind<SkillColorEventData>((data, owner) => new SkillColorEvent(data, owner)),
        Kind<CameraPerformData>((data, owner) => new CameraPerform(data, owner)),
        Kind<PerformActorEffectData>((data, owner) => new PerformActorEffect(data, owner)),
        Kind<SkillSpawnElementData>((data, owner) => new SkillSpawnElement(data, owner)),
        Kind<SkillActionLineEffectData>((data, owner) => new SkillActionLineEffect(data, owner)),
        Kind<WarningAreaPerformData>((data, owner) => new WarningAreaPerform(data, owner)),
        Kind<SkillActionChangeMaterialData>((data, owner) => new SkillActionChangeMaterial(data, owner)),
        Kind<SkillFaceEventData>((data, owner) => new SkillFaceEvent(data, owner)),
        Kind<PerformCallbackData>((data, owner) => new PerformCallback(data, owner)),
        Kind<SkillActionFollowData>((data, owner) => new SkillActionFollow(data, owner)),
        Kind<SkillScaleTweenEventData>((data, owner) => new SkillScaleTweenEvent(data, owner)),
        Kind<SkillActionAfterimageData>((data, owner) => new SkillActionAfterimage(data, owner)),
        Kind<PerformRagdollData>((data, owner) => new PerformRagdoll(data, owner)),
        Kind<SkillActionCameraEffectData>((data, owner) => new SkillActionCameraEffect(data, owner)),
        Kind<SkillLutElementData>((data, owner) => new SkillLutElement(data, owner)),
        Kind<SkillActionMeshFxData>((data, owner) => new SkillActionMeshFx(data, owner)),
        Kind<SkillMoveElementData>((data, owner) => new SkillMoveElement(data, owner)),
        Kind<PerformPreviewModelData>((data, owner) => new PerformPreviewModel(data, owner)),
        Kind<SkillPreloadEventData>((data, owner) => new SkillPreloadEvent(data, owner)),
        Kind<PerformModelEffectData>((data, owner) => new PerformModelEffect(data, owner)),
        Kind<SkillActionSpawnData>((data, owner) => new SkillActionSpawn(data, owner)),
        Kind<EffectPerformData>((data, owner) => new EffectPerform(data, owner)),
        Kind<SkillMarkEventData>((data, owner) => new SkillMarkEvent(data, owner)),
        Kind<PerformCameraMoveData>((data, owner) => new PerformCameraMove(data, owner)),
        Kind<SkillActionTimeScaleData>((data, owner) => new SkillActionTimeScale(data, owner)),
        Kind<SkillActorEffectEventData>((data, owner) => new SkillActorEffectEvent(data, owner)),
        Kind<SkillActionCameraData>((data, owner) => new SkillActionCamera(data, owner)),
        Kind<SkillHeadPlateEventData>((data, owner) => new SkillHeadPlateEvent(data, owner)),
        Kind<SkillMoveEventData>((data, owner) => new SkillMoveEvent(data, owner)),
        Kind<MovePerformData>((data, owner) => new MovePerform(data, owner)),
    }.ToDictionary(entry => entry.MakeData().Kind);

    /// <summary>Makes a record; fields that the text doesn't name keep their usual values.</summary>
    /// <returns>None for an unknown kind.</returns>
    /// <exception cref="System.Text.Json.JsonException">The text is damaged.</exception>
    public static SkillPerformEventData? CreateData(PerformEventKind kind, string json)
    {
        if (!Kinds.TryGetValue(kind, out KindEntry? entry))
            return null;
        SkillPerformEventData data = entry.MakeData();
        RecordJson.Overwrite(data, json);
        return data;
    }

    /// <summary>Makes the event that plays a record; none for an unknown kind.</summary>
    public static SkillPerformEvent? CreateEvent(SkillPerformEventData data, SkillPreviewActorBuilder owner)
        => Kinds.GetValueOrDefault(data.Kind)?.MakeEvent(data, owner);

    private static KindEntry Kind<T>(Func<T, SkillPreviewActorBuilder, SkillPerformEvent> makeEvent) where T : SkillPerformEventData, new()
        => new(() => new T(), (data, owner) => makeEvent((T)data, owner));

    private sealed record KindEntry(
        Func<SkillPerformEventData> MakeData,
        Func<SkillPerformEventData, SkillPreviewActorBuilder, SkillPerformEvent> MakeEvent);
}
