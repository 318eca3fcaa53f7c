using Engine.Audio;

namespace Client.Chat.Voice;

/// <summary>The voice chat's SDK, simulated: every room holds the player alone, and what he uploads stays on his machine.</summary>
/// <remarks>Operations give 0 when they have begun. Their outcomes are reported inside <see cref="Poll"/>.</remarks>
/// <param name="source">Plays the messages.</param>
/// <param name="store">The folder for uploaded messages.</param>
internal sealed class VoxmereEngine(AudioSource source, string store)
{
    private const int Begun = 0;
    private const int Refused = 1;

    private const int OwnMember = 1;
    private const int Frequency = 16_000; // of recorded messages
    private const string IdFormat = "N"; // 32 hexadecimal digits

    private readonly Queue<Action> _reports = [];
    private readonly HashSet<string> _rooms = [];
    private int _longestMessage = 60; // seconds
    private AudioClip? _recording;
    private string _recordingPath = "";
    private string? _playing; // its path

    /// <summary>Outcome, room and member.</summary>
    public event Action<VoxmereCode, string, int>? RoomJoined, RoomLeft;

    /// <summary>Room, member, and 1 when the member's microphone is open now, else 0.</summary>
    public event Action<string, int, int>? MemberVoice;

    /// <summary>Outcome, room, member and role.</summary>
    public event Action<VoxmereCode, string, int, int>? RoleChanged;

    public event Action<VoxmereCode>? MessageKeyApplied;

    /// <summary>Outcome, path and the file's id.</summary>
    public event Action<VoxmereCode, string, string>? FileUploaded, FileDownloaded;

    /// <summary>Outcome and path.</summary>
    public event Action<VoxmereCode, string>? FilePlayed;

    /// <summary>Outcome, the file's id and its text.</summary>
    public event Action<VoxmereCode, string, string>? SpeechRecognized;

    public int SetAppInfo(string appId, string appKey, string openId)
    {
        Log.Info($"[simulated] voice chat{(appId.Length == 0 || appKey.Length == 0 ? " for no game: it has no id or key" : "")}");
        return Begun;
    }

    public int Init() => Begun;

    /// <summary>Rooms and messages work in every mode.</summary>
    public int SetMode(int mode) => Begun;

    public int ApplyMessageKey(int timeout) => Report(() => MessageKeyApplied?.Invoke(VoxmereCode.KeyApplied));

    /// <summary>There may always be several.</summary>
    public int EnableMultiRoom(bool on) => Begun;

    /// <summary>Reports what has happened since the last call.</summary>
    public void Poll()
    {
        for (int count = _reports.Count; count > 0; count--)
            _reports.Dequeue()();
        if (_playing is not { } path || source.IsPlaying)
            return;
        _playing = null;
        FilePlayed?.Invoke(VoxmereCode.Played, path);
    }

    public int SetMaxMessageLength(int milliseconds)
    {
        if (milliseconds <= 0)
            return Refused;
        _longestMessage = Math.Clamp(milliseconds / 1000, 1, 300);
        return Begun;
    }

    public int JoinTeamRoom(string room, int timeout)
    {
        _rooms.Add(room);
        return Report(() => RoomJoined?.Invoke(VoxmereCode.JoinedRoom, room, OwnMember));
    }

    public int JoinNationalRoom(string room, int role, int timeout) => JoinTeamRoom(room, timeout);

    public int QuitRoom(string room, int timeout)
        => _rooms.Remove(room) ? Report(() => RoomLeft?.Invoke(VoxmereCode.LeftRoom, room, OwnMember)) : Refused;

    public int ChangeRole(int role, string room)
        => _rooms.Contains(room) ? Report(() => RoleChanged?.Invoke(VoxmereCode.RoleChanged, room, OwnMember, role)) : Refused;

    public int OpenMic() => ReportVoice(1);

    public int CloseMic() => ReportVoice(0);

    public int OpenSpeaker() => SetMute(false);

    public int CloseSpeaker() => SetMute(true);

    public int TestMic() => Microphone.Devices.Length > 0 ? Begun : Refused;

    public int EnableRoomMicrophone(string room, bool on) => AnswerFor(room);

    public int EnableRoomSpeaker(string room, bool on) => AnswerFor(room);

    public int ForbidMemberVoice(int member, bool isForbidden, string room) => AnswerFor(room);

    /// <param name="volume">From 0 to 100.</param>
    public int SetSpeakerVolume(int volume)
    {
        source.Volume = volume / 100f;
        return Begun;
    }

    public int GetSpeakerLevel() => source.Mute ? 0 : (int)MathF.Round(source.Volume * 100f);

    /// <summary>Records the player until the message is as long as it may be, in place of one that he hasn't ended.</summary>
    public int StartRecording(string path)
    {
        if (_recording is not null)
            Microphone.End();
        _recording = Microphone.Start("", isLooping: false, _longestMessage, Frequency);
        _recordingPath = path;
        return _recording is null ? Refused : Begun;
    }

    /// <summary>Writes the recording to its file.</summary>
    public int StopRecording()
    {
        if (_recording is not { } recording)
            return Refused;
        _recording = null;
        Microphone.End();
        float[] samples = new float[Microphone.ReadPosition()];
        recording.GetSamples(samples);
        return SpeechChat.WriteFile(AudioCode.Compress(samples), _recordingPath) ? Begun : Refused;
    }

    public int UploadRecordedFile(string path, int timeout)
    {
        string id = Guid.NewGuid().ToString(IdFormat);
        bool isDone = SpeechChat.WriteFile(SpeechChat.ReadFile(path)?.Bytes, Path.Join(store, id));
        return Report(() => FileUploaded?.Invoke(isDone ? VoxmereCode.Uploaded : VoxmereCode.Failed, path, isDone ? id : ""));
    }

    /// <remarks>Ids come from other players: nothing but an id may become a part of a path.</remarks>
    public int DownloadRecordedFile(string id, string path, int timeout)
    {
        bool isDone = Guid.TryParseExact(id, IdFormat, out _)
            && SpeechChat.WriteFile(SpeechChat.ReadFile(Path.Join(store, id))?.Bytes, path);
        return Report(() => FileDownloaded?.Invoke(isDone ? VoxmereCode.Downloaded : VoxmereCode.Failed, path, id));
    }

    /// <summary>Plays a message in place of the one before, of whose end nobody hears.</summary>
    public int PlayRecordedFile(string path)
    {
        if (SpeechChat.ReadFile(path) is not { } file || AudioCode.Decompress(file.Bytes) is not { } samples)
            return Refused;
        source.Clip = new("voice", samples.Length, 1, Frequency);
        source.Clip.SetSamples(samples);
        source.Play();
        _playing = path;
        return Begun;
    }

    /// <summary>Nobody here understands speech.</summary>
    public int SpeechToText(string id, int language, int timeout) => Report(() => SpeechRecognized?.Invoke(VoxmereCode.Failed, id, ""));

    private int Report(Action report)
    {
        _reports.Enqueue(report);
        return Begun;
    }

    private int ReportVoice(int status)
    {
        foreach (string room in _rooms)
            Report(() => MemberVoice?.Invoke(room, OwnMember, status));
        return _rooms.Count > 0 ? Begun : Refused;
    }

    private int SetMute(bool isMute)
    {
        source.Mute = isMute;
        return Begun;
    }

    /// <summary>There is nobody else in a room whom a setting could concern.</summary>
    private int AnswerFor(string room) => _rooms.Contains(room) ? Begun : Refused;
}
