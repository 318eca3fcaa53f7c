namespace Client.Script;

public static partial class GameUtil
{
    /// <summary>Every function that the scripts may count on, letter for letter.</summary>
    private static readonly string[] Names =
    [
        "Equals", "PauseTrigger",

        // Resources and files
        "SetDefaultSyncIO", "SetDefaultCreateImmidiate", "SetLoadTimeLimit", "SetLoadCountLimit",
        "SetCreateImmidiateThreshold", "SetResDelay", "GetResDelay", "AsyncLoad", "SyncLoad", "PrintResourceCache",
        "ClearResourceCache", "SetFileLoaderLowPriority", "SetFileLoaderPriorityForMap", "SetFileLoaderHighPriority",
        "EnableIOLog", "GetIOLog", "EnableResLog", "GetResLog", "FindResCache", "AddResCache", "UpdateResCache",
        "RemoveAllResCache", "GetResCacheCount", "SetMaxResCacheCount", "SetMaxResCacheTime", "ReleaseAll", "LoadAsset",
        "getTextureAssetCacheCount", "ReleaseDelayCacheBundle", "ReadFileAllContent", "IsFileExist", "DeleteFile",
        "CreateDirectoryForFile", "HasDebugPath", "GetAssetsPath", "LoadTexture", "GenAlphaTexFromJPG", "gifConvertPng",
        "UIReleaseInactive", "UnloadUnusedAssets",

        // Actor behaviours
        "AddMoveBehavior", "AddFlyMoveBehavior", "AddHPMoveBehavior", "AddTurnBehavior", "AddTurnBehavior2",
        "AddChargeBehavior", "ChangeChargeTargetPos", "SetHitFly", "InFly", "LockTarget", "ChangeSkillMoveSpeed",
        "AddHPJoystickMoveBehavior", "AddHPSkillAutoMoveBehavior", "GetHPJoystickMoveDir", "SetJoystuckForceShow",
        "AddHPArcMoveBehavior", "AddShadowMoveBehavior", "AddVXStandGroundBehavior", "ChangeHPArcMoveSpeed",
        "AddHPAutoMoveBehavior", "RemoveBehavior", "ClearAllBehavior", "AddVXObjectComponent", "CalcDistToHost",
        "SetMoveStampSn", "RestHostComponentInfo", "NotifyObjectPos", "JumpAction", "SetBlowUpHigh", "StoreHostPlayer",
        "AddDieFlyEffect", "PlayFlyFx", "RedirectBones", "SetAnimationNormalSpeed", "AddSkyBoxBehavior",

        // World and geometry
        "SetSupportPlaneRaycastMask", "GetSupportPlaneRaycastMask", "GetSupportPlaneHeight", "GetNavMeshHeight", "IsInLayer",
        "GetLayerHeight", "CheckArcPointAvailable", "CheckLinePointAvailable", "PointInRange", "Distance", "DistanceH",
        "Lerp", "SetLightmaps", "StaticBatching", "SetSceneLod", "AddRegion", "ClearRegions", "GetSpecialRegion",
        "SetTerrainPixelError", "UpdateRecast", "CreateFencingMesh", "GetDropSim", "GetSceneActionMgr",

        // Time, timers and cool-downs
        "GetServerGMTTime", "GetServerMillisecondsTime", "GetMillisecondsFromEpoch", "GetTickCount", "GetServerSendTime",
        "GetServerDeltaTime", "SetTimeZoneBias", "SystemLocalTime", "GetDateTime", "AddTimer", "RemoveTimer",
        "AddSkillTimer", "SetTimerSpeed", "ResetTimer", "AddGlobalTimer", "AddGlobalLateTimer", "RemoveGlobalTimer",
        "ResetGlobalTimer", "GetAllTimerDebugInfo", "GetTotalTimerCount", "AddCoolDownData", "UpdateCoolDownData",
        "GetCoolDownData", "AddCoolDownComponent", "AddEUICoolDownComponent", "StopEUICoolDownComponent",
        "AddSleepTimeoutController", "SetSleepTimeoutController", "RemoveSleepTimeoutController",

        // Protocols, their recording and replay
        "OnPrtc_GameDataSend", "OnDealServerDataSend", "GetProtoStream", "RecordProtocolBegin", "RecordProtocolEnd",
        "RecordProtocolFlush", "RecordProtocol", "ReplayProtocolBegin", "ReplayProtocolEnd", "OnReplayProtocolStart",
        "ReadProtocol", "ReportProtocolRecord", "ProtocolStatistic", "IsConnect", "RefreshDir", "GetServerList",
        "GetDirVersion",

        // Utilities and debugging
        "Utf8ToUnicode", "UnicodeToUtf8", "NewGUID", "GenRandomSeed", "md5", "Base64Encode", "Base64Decode",
        "Int64FromString", "GetRandomInt", "GC", "GetVelaTotalMemory", "GetUsedHeap", "BeginSamp", "EndSamp", "ShowFPS",
        "GetFPS", "ShowServerTime", "ShowStat", "AddStatInfo", "RemoveAllStatInfo", "PrintObjMapTypesInfo",
        "PrintObjTraceInfo", "GetObjMapCount", "UnbindUserData", "RawGetPosition", "IsRunningInEditor", "EnableTick",
        "CheckSkillGfx",

        // Cutscenes and media
        "PlayCG", "IsCanSkipCG", "IsCGPlayGameMusic", "GetCGDelaySkipSec", "PlayMovie", "CutSceneControl", "SetCGVolume",
        "MediaPlayerIsPlaying", "MediaPlayerOpenFile", "MediaPlayerPlay", "MediaPlayerStop",

        // Versions, updates and the platform
        "GetProgramCurrentVersionInfo", "IsEvaluation", "IsForceGuest", "GetPreviewSwitch", "SetPreviewSwitch",
        "CanTurnOffPreviewSwitch", "GetPreviewState", "GetProxySDK", "SetProxySDK", "DestroyGameUpdateBackgroundDialog",
        "CreateGameUpdateBackgroundDialog", "DRSCheckNeedUpdate", "DRSPopup", "IsNoResourceUpdate",
        "GetLocalResourceVersion", "GetResBaseVersion", "GetLocalPreviewPackMd5", "GetServerPreviewPackMd5", "GetWebUrl",
        "GetPlatFormVersion", "GetIsIosReview", "GetPlatformConfigTagText", "GetPlatformConfigTagAttribute", "GetLocalIp",
        "SetNeedUpdateWirelessNetwork", "GetDiskFreeSpace",

        // Web requests and screen shots
        "downLoadUrl", "upLoadFile", "httpPost", "httpPostForm", "RoleListPost", "ScreenShot",

        // Interface helpers
        "SetDropdownOptions", "GetMaxWKitDepthRecursively", "AddWKitDepthRecursively", "OnScrolling", "AddDragListener",
        "AddCustomDragEndEvent", "ScrollRectScrollTo", "InputFieldPopUpHandle", "InputFieldHideHandle", "SetProgress",
        "FontRequestCharactersInTexture", "GetAllEUIModelCamStatus", "SetAllEUIModelCamStatus", "EUIModelLayerResort",
        "SetEUIModel2AntiAliasing", "FindChildBFS", "FindChildBFSByPostfix", "SelectorGizmosDebug",

        // Head-up display, effects, sound and camera
        "PreloadHUDFont", "PreloadUHUDAnim", "PreloadUHUDSprite", "PreloadUHUDFont", "SetHudText", "SetUHudText",
        "EnableHudText", "RequestFx", "RequestSound", "GetSoundMute", "SetSoundMute", "SetSoundMaxCount", "GetVolume",
        "SetVolume", "SetCanClearCache", "ClearCacheSound", "AddTweenShaderEffect", "PlayRoleShake", "AddRoleShake",
        "GetMainCamera", "GetCamMainFov", "SetCamMainFov", "BindCamRigForMainCamera", "SetShakeDetectorParam",
    ];
}
