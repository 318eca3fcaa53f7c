using Client.Skills.Units;
using Engine.Audio;

namespace Client.Skills.Acts.Events;

/// <summary>Plays a sound where the performer stands. It is heard to its end, whatever happens to the act.</summary>
public sealed class SkillAudioEvent(SkillAudioEventData data, SkillPreviewActorBuilder owner) : SkillPerformEvent(data, owner)
{
    private readonly AudioClip? _clip = LoadAsset<AudioClip>(data.AudioName);

    /// <remarks>Without its sound the event is left out of a saved act.</remarks>
    public override SkillPerformEventData? GetData() => _clip is null ? null : base.GetData();

    protected override void OnTrigger()
    {
        if (_clip.Exists())
            Owner.PlaySound(_clip, data.FadeIn, data.FadeOut, _clip.Length, data.Volume, isFlat: data.SoundSpace == (int)SoundSpace.Flat);
    }
}
