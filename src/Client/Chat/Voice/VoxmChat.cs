using Client.Core;
using Client.Lua;
using Client.Settings;
using Engine.Audio;
using Engine.Device;

namespace Client.Chat.Voice;

/// <summary>The front end of the voice chat: rooms in which players talk, recorded messages, and speech as text.</summary>
/// <remarks>
/// Each script function is called once; who wants to hear of the next event registers again. Operations return the SDK's
/// result, which is 0 when they have begun, and also before <see cref="InitWithOpenID"/>.
/// </remarks>
[ForScripts]
public sealed class VoxmChat : ScriptComponent
{
    /// <summary>How the SDK treats recorded messages.</summary>
    private const int MessageMode = 2;

    private const int ShortTimeout = 6_000; // milliseconds, as all here
    private const int FileTimeout = 60_000;

    private readonly Dictionary<string, List<LuaFunctionRef>> _recognitions = []; // by the file's id
    private VoxmereEngine? _engine;
    private string _recordPath = "";
    private LuaFunctionRef? _roomJoined, _roomLeft, _memberVoice, _roleChanged, _uploaded, _played;

    /// <summary>The one in the scene, or one that is made for the whole run.</summary>
    public static VoxmChat Instance
        => Singleton<VoxmChat>.FindOr(static () => new GameObject("Voxm") { SurvivesSceneLoads = true }.AddComponent<VoxmChat>());

    public override void OnFrame() => _engine?.Poll();

    /// <remarks>Others may want the microphone.</remarks>
    public override void OnDestroy() => _engine?.StopRecording();

    /// <param name="openId">The player's account.</param>
    public void InitWithOpenID(string openId)
    {
        string folder = Path.Join(ClientHost.Instance.AssetsPath, "VoiceDir");
        _engine ??= CreateEngine(Path.Join(folder, "uploaded"));
        _engine.SetAppInfo(ClientHost.Instance.voiceAppId, ClientHost.Instance.voiceAppKey, openId);
        _engine.Init();
        _engine.SetMode(MessageMode);
        _engine.ApplyMessageKey(ShortTimeout);
        if (!DeviceInfo.IsMobile)
            return;
        _engine.EnableMultiRoom(true);
        Directory.CreateDirectory(folder);
    }

    public int SetMode(int mode) => _engine?.SetMode(mode) ?? 0;

    /// <param name="milliseconds">The longest message.</param>
    public int SetMessageLength(int milliseconds) => _engine?.SetMaxMessageLength(milliseconds) ?? 0;

    public int JoinTeamRoom(string room, int timeout) => _engine?.JoinTeamRoom(room, timeout) ?? 0;

    public int JoinNationalRoom(string room, int role, int timeout) => _engine?.JoinNationalRoom(room, role, timeout) ?? 0;

    public int QuitRoom(string room, int timeout) => _engine?.QuitRoom(room, timeout) ?? 0;

    public int ChangeRole(int role, string room) => _engine?.ChangeRole(role, room) ?? 0;

    /// <summary>Whether this is a phone with a microphone.</summary>
    public bool MicEnable() => DeviceInfo.IsMobile && _engine?.TestMic() == 0;

    public int OpenMic() => _engine?.OpenMic() ?? 0;

    public int CloseMic() => _engine?.CloseMic() ?? 0;

    public int OpenSpeaker() => _engine?.OpenSpeaker() ?? 0;

    public int CloseSpeaker() => _engine?.CloseSpeaker() ?? 0;

    public void EnableRoomMicrophone(string room, bool on) => _engine?.EnableRoomMicrophone(room, on);

    public void EnableRoomSpeaker(string room, bool on) => _engine?.EnableRoomSpeaker(room, on);

    public void ForbidMemberVoice(int member, bool isForbidden, string room) => _engine?.ForbidMemberVoice(member, isForbidden, room);

    public void SetSpeakerVolume(int volume) => _engine?.SetSpeakerVolume(volume);

    public int GetSpeakerLevel() => _engine?.GetSpeakerLevel() ?? 0;

    /// <param name="callback">Gets success, room and member.</param>
    public void RegisterJoinRoomCB(LuaFunctionRef? callback) => this.Hold(ref _roomJoined, callback);

    /// <inheritdoc cref="RegisterJoinRoomCB"/>
    public void RegisterQuitRoomCB(LuaFunctionRef? callback) => this.Hold(ref _roomLeft, callback);

    /// <param name="callback">Gets room, member and status.</param>
    public void RegisterRoomMemberVoiceCB(LuaFunctionRef? callback) => this.Hold(ref _memberVoice, callback);

    /// <param name="callback">Gets the SDK's code, room, member and role.</param>
    public void RegisterRoleChangeCB(LuaFunctionRef? callback) => this.Hold(ref _roleChanged, callback);

    /// <summary>Records a message into a file. Only phones do.</summary>
    public void StartRecording(string path)
    {
        if (!DeviceInfo.IsMobile || _engine is null)
            return;
        _engine.SetMode(MessageMode);
        _recordPath = path;
        Log.Info("startrecord recordpath=" + path);
        Log.Info($"startrecord ret ={_engine.StartRecording(path)}");
    }

    /// <summary>Ends the recording and uploads it.</summary>
    /// <param name="callback">Gets success, the file's path and the id under which others find it.</param>
    /// <returns>The file's path; empty when nothing was recorded, and then the function isn't called.</returns>
    public string StopRecording(LuaFunctionRef? callback)
    {
        if (!DeviceInfo.IsMobile || _engine is null)
        {
            callback?.Release();
            return "";
        }
        int result = _engine.StopRecording();
        Log.Info($"StopRecording ret = {result}");
        if (result != 0)
        {
            Log.Info($" StopRecording err, ret={result}");
            callback?.Release();
            return "";
        }
        this.Hold(ref _uploaded, callback);
        Log.Info($"start upload record file to svr...ret={_engine.UploadRecordedFile(_recordPath, FileTimeout)}");
        return _recordPath;
    }

    /// <param name="path">A recorded message.</param>
    /// <param name="callback">Gets success and path when the message is over.</param>
    public void PlayRecordeFile(string path, LuaFunctionRef? callback)
    {
        this.Hold(ref _played, callback);
        Play(path);
    }

    /// <summary>Loads a message and plays it.</summary>
    /// <param name="fileId">Its id.</param>
    /// <param name="path">The file to make.</param>
    /// <param name="callback">As in <see cref="PlayRecordeFile"/>.</param>
    public void PlayDownloadFile(string fileId, string path, LuaFunctionRef? callback)
    {
        this.Hold(ref _played, callback);
        int? result = _engine?.DownloadRecordedFile(fileId, path, FileTimeout);
        if (result == 0)
            return;
        Log.Info($"\r\n download file with ret={result} fileid={fileId} downpath{path}");
        this.CallHeldOnce(ref _played, false, path);
    }

    /// <param name="fileId">An uploaded message.</param>
    /// <param name="callback">Gets success, the id and the text.</param>
    public void SpeechToText(string fileId, LuaFunctionRef? callback)
    {
        ArgumentNullException.ThrowIfNull(fileId); // here the script still learns of its mistake
        if (callback is not null)
        {
            LuaFunctionRef? held = null;
            this.Hold(ref held, callback);
            _recognitions.GetOrMake(fileId).Add(callback);
        }
        _engine?.SetMode(MessageMode);
        _engine?.SpeechToText(fileId, 0, ShortTimeout);
    }

    private VoxmereEngine CreateEngine(string store)
    {
        AudioSource source = GameObject.AddComponent<AudioSource>();
        source.PlayOnEnable = false;
        VoxmereEngine engine = new(source, store);
        engine.MessageKeyApplied += OnMessageKeyApplied;
        engine.FileDownloaded += OnFileDownloaded;
        engine.FilePlayed += OnFilePlayed;
        engine.FileUploaded += OnFileUploaded;
        engine.SpeechRecognized += OnSpeechRecognized;
        engine.RoomJoined += (code, room, member) => this.CallHeldOnce(ref _roomJoined, code == VoxmereCode.JoinedRoom, room, member);
        engine.RoomLeft += (code, room, member) => this.CallHeldOnce(ref _roomLeft, code == VoxmereCode.LeftRoom, room, member);
        engine.MemberVoice += (room, member, status) => this.CallHeldOnce(ref _memberVoice, room, member, status);
        engine.RoleChanged += (code, room, member, role) => this.CallHeldOnce(ref _roleChanged, (int)code, room, member, role);
        return engine;
    }

    private void Play(string path)
    {
        int? result = _engine?.PlayRecordedFile(path);
        Log.Info($"PlayRecordeFile  = {path},{result}");
        if (result != 0)
            this.CallHeldOnce(ref _played, false, path);
    }

    private void OnMessageKeyApplied(VoxmereCode code)
    {
        Log.Info($"OnApplyMessageKeyComplete callback, code {(int)code}");
        Log.Info(code == VoxmereCode.KeyApplied ? "OnApplyMessageKeyComplete succ11" : "OnApplyMessageKeyComplete error");
    }

    private void OnFileUploaded(VoxmereCode code, string path, string fileId)
    {
        Log.Info("OnUploadReccordFileComplete callback");
        this.CallHeldOnce(ref _uploaded, code == VoxmereCode.Uploaded, path, fileId);
        if (code == VoxmereCode.Uploaded)
        {
            Log.Info("Upload file to svr succ\r\nstart down record file from svr...");
            Log.Info($"OnUploadReccordFileComplete succ, filepath:{path} fileid len={fileId.Length} fileid:{fileId} fileid len={fileId.Length}");
        }
        else
        {
            Log.Info($"OnUploadReccordFileComplete err, filepath:{path} fileid:{fileId}");
            Log.Info("OnUploadReccordFileComplete error");
        }
    }

    private void OnFileDownloaded(VoxmereCode code, string path, string fileId)
    {
        Log.Info("OnDownloadRecordFileComplete callback");
        if (code == VoxmereCode.Downloaded)
        {
            Log.Info($"OnDownloadRecordFileComplete succ, filepath:{path} fileid:{fileId}");
            Log.Info("Download record file from svr succ");
            Play(path);
        }
        else
        {
            Log.Info("OnDownloadRecordFileComplete error");
            this.CallHeldOnce(ref _played, false, path);
        }
    }

    private void OnFilePlayed(VoxmereCode code, string path)
    {
        Log.Info("OnPlayRecordFilComplete callback");
        Log.Info($"OnPlayRecordFilComplete ret={(int)code} filepath:{path}");
        this.CallHeldOnce(ref _played, code == VoxmereCode.Played, path);
        Log.Info(code == VoxmereCode.Played ? $"OnPlayRecordFilComplete succ, filepath:{path}" : "OnPlayRecordFilComplete error");
    }

    private void OnSpeechRecognized(VoxmereCode code, string fileId, string text)
    {
        Log.Info("OnSpeechToText callback");
        if (LuaStateHolder.state is not null && _recognitions.Remove(fileId, out List<LuaFunctionRef>? callbacks))
        {
            foreach (LuaFunctionRef callback in callbacks)
            {
                LuaFunctionRef? held = callback;
                this.CallHeldOnce(ref held, code == VoxmereCode.Recognized, fileId, text);
            }
        }
        Log.Info(code == VoxmereCode.Recognized ? $"OnSpeechToText succ, result:{text}" : $"OnSpeechToText error,{(int)code}");
    }
}
