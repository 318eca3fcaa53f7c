using Client.Core;
using Client.Lua;
using Engine.Audio;
using Engine.Device;

namespace Client.Chat.Voice;

/// <summary>Voice messages: records the player for the scripts, which send the bytes, and plays what they received.</summary>
[ForScripts]
public sealed partial class SpeechChat : ScriptComponent
{
    /// <summary>The one codec that there is. Scripts may also name 2 and 3, which compress nothing.</summary>
    private const int Codec = 1;

    /// <summary>Samples that the level is taken from.</summary>
    private const int LevelWindow = 128;

    private const float HighestLevel = 99f;

    private readonly ScriptTable _callbacks = new();
    private AudioSource _source = null!;
    private AudioClip? _recording; // none while only an editor pretends to record
    private bool _isRecording;

    /// <summary>How much louder messages are played. The scripts say so anew for each.</summary>
    [NotForScripts]
    public float ScaleFactor { get; set; } = 1.25f;

    /// <summary>Samples end here, however much louder they get.</summary>
    [NotForScripts]
    public float Up { get; set; } = 1f;

    /// <inheritdoc cref="Up"/>
    [NotForScripts]
    public float Low { get; set; } = -1f;

    public override void OnCreate()
    {
        if (Singleton<SpeechChat>.Current is not null)
        {
            Destroy();
            throw new InvalidOperationException("found 2 SpeechChat instances");
        }
        Singleton<SpeechChat>.Current = this;
        _source = GameObject.AddComponent<AudioSource>();
        _source.PlayOnEnable = false;
    }

    public override void OnDestroy()
    {
        _callbacks.Release();
        if (_recording is not null)
            Microphone.End();
    }

    /// <summary>Takes over a registry reference to the table whose functions hear of recordings.</summary>
    public void SetLuaCallback(LuaReference functions) => _callbacks.Set(functions, self: null);

    /// <param name="device">A microphone's name; empty for the usual one.</param>
    /// <param name="isLooping">Whether it goes on from the beginning when the time is over.</param>
    /// <param name="seconds">The longest time.</param>
    /// <param name="frequency">Samples a second.</param>
    /// <returns>Whether it records, be it since an earlier call.</returns>
    public bool StartRecording(string? device, bool isLooping, int seconds, int frequency)
    {
        if (_isRecording)
            return true;
        if (!DeviceInfo.IsEditor)
        {
            _recording = Microphone.Start(device ?? "", isLooping, seconds, frequency);
            if (_recording is null)
            {
                Log.Info("rec: start error");
                return false;
            }
        }
        return _isRecording = true;
    }

    /// <summary>How loud the player speaks at the moment, from 0 to 99.</summary>
    /// <param name="device">There is one recording at a time, so its microphone is meant.</param>
    public float GetVolume(string? device)
    {
        if (!_isRecording || _recording is null)
            return 0f;
        int end = Math.Max(Microphone.ReadPosition() - 1, 0);
        int start = Math.Max(end - LevelWindow, 0);
        Span<float> window = stackalloc float[LevelWindow];
        window = window[..(end - start)];
        _recording.GetSamples(window, start);
        float loudest = 0f;
        foreach (float sample in window)
            loudest = Math.Max(loudest, sample);
        return loudest * HighestLevel;
    }

    /// <summary>Ends the recording; the scripts get it as the result and in their callback.</summary>
    /// <param name="device">As in <see cref="GetVolume"/>.</param>
    /// <param name="number">Below 0: the player has thought better of it.</param>
    /// <param name="codec">How to compress.</param>
    /// <param name="codecParameter">For codec 2, which nobody has written.</param>
    public ByteArray? StopRecording(string? device, float number, int codec, int codecParameter)
    {
        if (!_isRecording)
        {
            Log.Info("rec:not recording now");
            return null;
        }
        AudioClip? recording = _recording;
        (_isRecording, _recording) = (false, null);
        if (recording is not null)
            Microphone.End();
        if (number < 0f)
        {
            CallScripts("onSpeechCancel");
            return null;
        }
        ByteArray? message = recording is not null && Microphone.ReadPosition() is > 0 and int length ? Compress(recording, length, codec) : null;
        CallScripts("onSpeechStop", ScriptValue.Of(message), message?.Bytes.Length ?? 0);
        return message;
    }

    /// <summary>Plays a message in place of the one before.</summary>
    /// <param name="message">What <see cref="StopRecording"/> gave, perhaps to another player.</param>
    /// <param name="frequency">Samples a second when it was recorded.</param>
    /// <param name="codec">How it was compressed.</param>
    /// <returns>Its length in seconds; -1 when it can't be played.</returns>
    public float PlayAudio(byte[]? message, int frequency, int codec)
    {
        StopAudio();
        if (message is null)
        {
            Log.Info("compressData is null");
            return -1f;
        }
        float[]? samples = codec == Codec && frequency is > 0 and <= Microphone.HighestFrequency ? AudioCode.Decompress(message) : null;
        if (samples is null)
        {
            Log.Info("rec: decompress data is null");
            return -1f;
        }
        Log.Info($"rec play: decompressed data from {message.Length} -> {samples.Length}  :freq={frequency}");
        Boost(samples);
        AudioClip clip = new("AMR", samples.Length, 1, frequency);
        clip.SetSamples(samples);
        _source.Clip = clip;
        _source.Play();
        return clip.Length;
    }

    public void StopAudio() => _source.Stop();

    /// <summary>Asks the scripts how much louder messages are to be played.</summary>
    /// <returns>False when they don't say.</returns>
    public bool CallLuaForFactor()
    {
        if (!ScriptFunction.Exists("RaiseAudio"))
            return false;
        using ScriptAnswer answer = ScriptFunction.Ask("RaiseAudio");
        if (answer.IsGiven)
            (ScaleFactor, Up, Low) = ((float)answer.Number(1), (float)answer.Number(2), (float)answer.Number(3));
        return answer.IsGiven;
    }

    private static ByteArray? Compress(AudioClip recording, int length, int codec)
    {
        float[] samples = new float[length];
        recording.GetSamples(samples);
        byte[]? message = codec == Codec ? AudioCode.Compress(samples) : null;
        if (message is not null)
            return new(message);
        Log.Info("rec: null data");
        return null;
    }

    private void Boost(Span<float> samples)
    {
        if (!CallLuaForFactor())
            return;
        foreach (ref float sample in samples)
        {
            float louder = sample * ScaleFactor;
            sample = louder < Low ? Low : louder > Up ? Up : louder;
        }
    }

    private void CallScripts(string name, params ReadOnlySpan<ScriptValue> arguments)
    {
        if (LuaStateHolder.state is null)
            return;
        if (!_callbacks.IsSet)
            Log.Warning("can not find method table");
        else if (!_callbacks.TryCall(name, arguments))
            Log.Warning($"can not find method: {name}");
    }
}
