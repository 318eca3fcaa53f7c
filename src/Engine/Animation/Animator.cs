using Engine.Scene.Saving;

namespace Engine.Animation;

/// <summary>Plays one of a few states, each a clip; the first one from the beginning.</summary>
[ForScripts]
public sealed class Animator : ClipDriver
{
    private ClipState? _state;

    /// <summary>The states by the names of their clips.</summary>
    [Saved]
    public AnimationClip[] States { get; set; } = [];

    /// <summary>1 is normal, 0 stands still.</summary>
    [Saved]
    public float Speed { get; set; } = 1f;

    /// <summary>The current state's normalised time: in lengths of its clip.</summary>
    public float NormalizedTime => _state?.NormalizedTime ?? 0f;

    /// <summary>The number that stands for a state's name.</summary>
    public static int HashOf(string state)
    {
        uint hash = 2166136261;
        foreach (char letter in state)
            hash = (hash ^ letter) * 16777619;
        return (int)hash;
    }

    /// <summary>Plays a state from its start.</summary>
    public void Play(string state) => Play(HashOf(state));

    /// <summary>Plays a state from its start; 0 stands for the current one. An unknown number changes nothing.</summary>
    public void Play(int hash)
    {
        AnimationClip? clip = hash == 0 ? _state?.Clip ?? States.FirstOrDefault() : Array.Find(States, state => state.Exists() && HashOf(state.Name) == hash);
        if (clip.Exists())
            _state = new(clip, clip.Name) { Enabled = true };
    }

    /// <summary>Seconds that the current state lasts; there is only layer 0.</summary>
    public float GetCurrentStateLength(int layer = 0) => layer == 0 ? (_state?.Clip ?? States.FirstOrDefault())?.Length ?? 0f : 0f;

    public override void OnEnable() => Play(0);

    private protected override void Advance(float seconds)
    {
        if (_state is null)
            return;
        _state.Advance(seconds * Speed, Passed);
        Mixer.Add(_state.Clip, _state.ClipTime, 1f);
        Mixer.EndLayer();
        Mixer.Apply();
    }
}
