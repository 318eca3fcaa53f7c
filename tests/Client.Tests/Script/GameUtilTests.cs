/*
 * Runs Lua snippets against GameUtil and compares the text they return: loading and unloading
 * assets, argument errors, failing callbacks, file access and stored draw calls. ResourceWorld
 * supplies the bundle folder and the frames, ScriptHost the Lua state. Answers to asynchronous
 * calls are appended to the Lua table got, mostly by note, and seen joins them with spaces, so an
 * expected text such as "hello unloaded late" fixes both which answers came and their order. Tests
 * that have to wait run frames until ResourceCache.IsLoading is false or got has grown.
 */
using Client.Res.Bundles;
using Client.Script;
using Client.Tests.App;
using Client.Tests.Lua;
using Client.Tests.Res;
using Engine.WKit.Panels;

namespace Client.Tests.Script;

public sealed class GameUtilTests : IDisposable
{
    private readonly ResourceWorld _world = new();
    private readonly ScriptHost _host = new();

    public GameUtilTests()
    {
        // The assets path and the bundle folder are the same directory, so files written through
        // _world can also be reached by the GameUtil functions that work on paths.
        SleepingEntry.Add().AssetsPath = _world.Folder;
        GameUtil.Register(_host.L);
        // Registering a second time on the same Lua state must leave GameUtil usable; every script
        // test here runs after both calls.
        GameUtil.Register(_host.L);
        _world.Write("a.txt.qvrext", "a.txt", "hello");
        // note records "nothing" for a nil asset, so a failed load leaves a visible entry in got
        // instead of a gap that table.concat couldn't join.
        _host.Run("""
            got = {}
            function note(asset) got[#got + 1] = asset and asset.Text or "nothing" end
            function seen() return table.concat(got, " ") end
            """);
    }

    public void Dispose()
    {
        // Takes back the delay that ArtificialDelayHoldsAnswersBack sets. It is done by script, so
        // it has to come before the host is disposed.
        _host.Run("GameUtil.SetResDelay(0) GameUtil.SetDefaultSyncIO(false)");
        _host.Dispose();
        _world.Dispose();
    }

    [Fact]
    public void AgreedFunctionsAreThere()
    {
        const string Names = """
            AddChargeBehavior AddCoolDownComponent AddCoolDownData AddCustomDragEndEvent AddDieFlyEffect AddDragListener
            AddEUICoolDownComponent AddFlyMoveBehavior AddGlobalLateTimer AddGlobalTimer AddHPArcMoveBehavior
            AddHPAutoMoveBehavior AddHPJoystickMoveBehavior AddHPMoveBehavior AddHPSkillAutoMoveBehavior AddMoveBehavior AddRegion
            AddResCache AddRoleShake AddShadowMoveBehavior AddSkillTimer AddSkyBoxBehavior AddSleepTimeoutController AddStatInfo
            AddTimer AddTurnBehavior AddTurnBehavior2 AddTweenShaderEffect AddVXObjectComponent AddVXStandGroundBehavior
            AddWKitDepthRecursively AsyncLoad Base64Decode Base64Encode BeginSamp BindCamRigForMainCamera CalcDistToHost
            CanTurnOffPreviewSwitch ChangeChargeTargetPos ChangeHPArcMoveSpeed ChangeSkillMoveSpeed CheckArcPointAvailable
            CheckLinePointAvailable CheckSkillGfx ClearAllBehavior ClearCacheSound ClearRegions ClearResourceCache
            CreateDirectoryForFile CreateFencingMesh CreateGameUpdateBackgroundDialog CutSceneControl DRSCheckNeedUpdate DRSPopup
            DeleteFile DestroyGameUpdateBackgroundDialog Distance DistanceH EUIModelLayerResort EnableHudText EnableIOLog
            EnableResLog EnableTick EndSamp Equals FindChildBFS FindChildBFSByPostfix FindResCache FontRequestCharactersInTexture
            GC GenAlphaTexFromJPG GenRandomSeed GetAllEUIModelCamStatus GetAllTimerDebugInfo GetAssetsPath GetCGDelaySkipSec
            GetCamMainFov GetCoolDownData GetDateTime GetDirVersion GetDiskFreeSpace GetDropSim GetFPS GetHPJoystickMoveDir
            GetIOLog GetIsIosReview GetLayerHeight GetLocalIp GetLocalPreviewPackMd5 GetLocalResourceVersion GetMainCamera
            GetMaxWKitDepthRecursively GetMillisecondsFromEpoch GetNavMeshHeight GetObjMapCount GetPlatFormVersion
            GetPlatformConfigTagAttribute GetPlatformConfigTagText GetPreviewState GetPreviewSwitch GetProgramCurrentVersionInfo
            GetProtoStream GetProxySDK GetRandomInt GetResBaseVersion GetResCacheCount GetResDelay GetResLog GetSceneActionMgr
            GetServerDeltaTime GetServerGMTTime GetServerList GetServerMillisecondsTime GetServerPreviewPackMd5 GetServerSendTime
            GetSoundMute GetSpecialRegion GetSupportPlaneHeight GetSupportPlaneRaycastMask GetTickCount GetTotalTimerCount
            GetUsedHeap GetVelaTotalMemory GetVolume GetWebUrl HasDebugPath InFly InputFieldHideHandle InputFieldPopUpHandle
            Int64FromString IsCGPlayGameMusic IsCanSkipCG IsConnect IsEvaluation IsFileExist IsForceGuest IsInLayer
            IsNoResourceUpdate IsRunningInEditor JumpAction Lerp LoadAsset LoadTexture LockTarget MediaPlayerIsPlaying
            MediaPlayerOpenFile MediaPlayerPlay MediaPlayerStop NewGUID NotifyObjectPos OnDealServerDataSend OnPrtc_GameDataSend
            OnReplayProtocolStart OnScrolling PauseTrigger PlayCG PlayFlyFx PlayMovie PlayRoleShake PointInRange PreloadHUDFont
            PreloadUHUDAnim PreloadUHUDFont PreloadUHUDSprite PrintObjMapTypesInfo PrintObjTraceInfo PrintResourceCache
            ProtocolStatistic RawGetPosition ReadFileAllContent ReadProtocol RecordProtocol RecordProtocolBegin RecordProtocolEnd
            RecordProtocolFlush RedirectBones RefreshDir ReleaseAll ReleaseDelayCacheBundle RemoveAllResCache RemoveAllStatInfo
            RemoveBehavior RemoveGlobalTimer RemoveSleepTimeoutController RemoveTimer ReplayProtocolBegin ReplayProtocolEnd
            ReportProtocolRecord RequestFx RequestSound ResetGlobalTimer ResetTimer RestHostComponentInfo RoleListPost ScreenShot
            ScrollRectScrollTo SelectorGizmosDebug SetAllEUIModelCamStatus SetAnimationNormalSpeed SetBlowUpHigh SetCGVolume
            SetCamMainFov SetCanClearCache SetCreateImmidiateThreshold SetDefaultCreateImmidiate SetDefaultSyncIO
            SetDropdownOptions SetEUIModel2AntiAliasing SetFileLoaderHighPriority SetFileLoaderLowPriority
            SetFileLoaderPriorityForMap SetHitFly SetHudText SetJoystuckForceShow SetLightmaps SetLoadCountLimit SetLoadTimeLimit
            SetMaxResCacheCount SetMaxResCacheTime SetMoveStampSn SetNeedUpdateWirelessNetwork SetPreviewSwitch SetProgress
            SetProxySDK SetResDelay SetSceneLod SetShakeDetectorParam SetSleepTimeoutController SetSoundMaxCount SetSoundMute
            SetSupportPlaneRaycastMask SetTerrainPixelError SetTimeZoneBias SetTimerSpeed SetUHudText SetVolume ShowFPS
            ShowServerTime ShowStat StaticBatching StopEUICoolDownComponent StoreHostPlayer SyncLoad SystemLocalTime
            UIReleaseInactive UnbindUserData UnicodeToUtf8 UnloadUnusedAssets UpdateCoolDownData UpdateRecast UpdateResCache
            Utf8ToUnicode downLoadUrl getTextureAssetCacheCount gifConvertPng httpPost httpPostForm md5 upLoadFile
            """;
        // The script collects the names that GameUtil lacks, so a failure lists all of them at
        // once. It only tests that an entry is there, not what it does, and names that GameUtil
        // has beyond this list go unnoticed.
        Assert.Equal("", _host.Run($"local missing = '' for name in ([[{Names}]]):gmatch('%S+') do missing = missing .. (GameUtil[name] and '' or name .. ' ') end return missing"));
    }

    [Fact]
    public void StoredDrawCallsAreReusedUntilTheScriptReleasesThem()
    {
        WKDrawCall first = WKDrawCall.Take("a"), second = WKDrawCall.Take("b"), third = WKDrawCall.Take("c");
        // third is given back twice on purpose of the check: the pool has to cope with a duplicate
        // without keeping it in place of first.
        foreach (WKDrawCall drawCall in (WKDrawCall[])[first, second, third, third])
            drawCall.GiveBack();
        // The argument acts as the number of stored draw calls to keep. Three are stored, so 5
        // destroys none of them, and 1 leaves just first, the earliest one given back.
        _host.Run("GameUtil.UIReleaseInactive(5) GameUtil.UIReleaseInactive(1)");
        Assert.Equal((true, false, false), (first.Exists(), second.Exists(), third.Exists()));
        // The name plays no part in the reuse: first was taken as "a" and comes back for "d".
        // After that it is in use again, so "e" must get another one.
        Assert.Same(first, WKDrawCall.Take("d"));
        Assert.NotSame(first, WKDrawCall.Take("e"));
    }

    [Fact]
    public void LoadedAssetsReachTheScriptAndFailuresGiveNilOnce()
    {
        // Three calls, but two answers are expected: "hello" for the bundle, and a single
        // "nothing" from the missing path and the empty path together.
        _host.Run("GameUtil.AsyncLoad('a.txt.qvrext', note) GameUtil.AsyncLoad('missing.qvrext', note) GameUtil.AsyncLoad('', note)");
        _world.RunUntil(() => !ResourceCache.IsLoading());
        // The answers may arrive in any order; sorting puts "hello" before "nothing" and makes the
        // comparison stable.
        Assert.Equal("hello nothing", _host.Run("table.sort(got) return seen()"));
        // The capital A differs from the file name on disk, so this also requires that lookup
        // ignores case.
        Assert.Equal("hello", _host.Run("return GameUtil.SyncLoad('A.txt.qvrext', false).Text"));
        Assert.Equal("nil", _host.Run("return GameUtil.SyncLoad('missing.qvrext')"));

        // The asset is already loaded and held by keep, so AsyncLoad has to answer before it
        // returns: no frame runs between this call and the check of got.
        _host.Run("keep = GameUtil.SyncLoad('a.txt.qvrext') got = {} GameUtil.AsyncLoad('a.txt.qvrext', note, false)");
        Assert.Equal("hello", _host.Run("return seen()"));
        // Equals compares objects, not Lua values: two loads of one path are equal and so are two
        // nils, but 1 and 1 or 'a' and 'a' are not. A table raises an error instead, as a row of
        // WrongArgumentsRaiseLuaErrors shows.
        Assert.Equal("true true false false", _host.Run("""
            local again = GameUtil.SyncLoad('a.txt.qvrext')
            return tostring(GameUtil.Equals(keep, again)) .. ' ' .. tostring(GameUtil.Equals(nil, nil)) .. ' ' .. tostring(GameUtil.Equals(1, 1))
                .. ' ' .. tostring(GameUtil.Equals('a', 'a'))
            """));
    }

    [Theory]
    [InlineData("GameUtil.GenAlphaTexFromJPG(ByteArray.ByteArray('x'))", "nil")]
    [InlineData("GameUtil.GenAlphaTexFromJPG({}, 5)", "nil")]
    [InlineData("SDKProxy.GetSdkInterface()", "nil")]
    public void MissingThingsGiveNil(string call, string result) => Assert.Equal(result, _host.Run("return " + call));

    [Fact]
    public void ArtificialDelayHoldsAnswersBack()
    {
        // With the delay set to 2 but no second argument, an asset that is already loaded is still
        // answered at once, without a frame.
        _host.Run("keep = GameUtil.SyncLoad('a.txt.qvrext') GameUtil.SetResDelay(2) GameUtil.AsyncLoad('a.txt.qvrext', note)");
        Assert.Equal("hello", _host.Run("return seen()"));
        // With true as second argument the delay applies to loaded assets too. Frames last 0.02
        // seconds, so after 48 of them 0.96 seconds have passed and nothing new may have come; 55
        // more make 2.06 seconds, just past the delay of 2.
        _host.Run("GameUtil.SetResDelay(2, true) GameUtil.AsyncLoad('a.txt.qvrext', note)");
        _world.RunFrames(48);
        Assert.Equal("hello", _host.Run("return seen()"));
        _world.RunFrames(55);
        Assert.Equal("hello hello", _host.Run("return seen()"));
    }

    [Theory]
    [InlineData("GameUtil.AsyncLoad({}, print)", "LuaAsyncLoadResource: first param must be string", false)]
    [InlineData("GameUtil.AsyncLoad('a', 'b')", "LuaAsyncLoadResource: second param must be function", false)]
    [InlineData("GameUtil.SyncLoad()", "LuaSyncLoadResource: first param must be string", false)]
    [InlineData("GameUtil.ReadFileAllContent(nil)", "ReadFileAllContent: #1 param must be string", false)]
    [InlineData("GameUtil.AddResCache('a', 5)", "Lua traceback:", true)]
    [InlineData("GameUtil.Equals({}, nil)", "GetObj: wrong value type: table", true)]
    public void WrongArgumentsRaiseLuaErrors(string call, string message, bool hasTraceback)
    {
        string text = _host.Run($"local ok, text = pcall(function() {call} end) return text")!;
        Assert.StartsWith(message, text);
        // Together with StartsWith this is strict both ways: without a traceback the text must
        // equal the message exactly, and with one something has to follow it.
        Assert.Equal(hasTraceback, text.Length > message.Length);
    }

    [Fact]
    public void FailingCallbackIsLoggedWithItsDescriptionAndTheNextOneRuns()
    {
        // FormatFunctionInfo is a global that the error report asks for a description of the
        // callback, so defining it here decides what appears after "callback: " in the log.
        _host.Run("""
            function FormatFunctionInfo(f) return "my function" end
            GameUtil.AsyncLoad('a.txt.qvrext', function() error("on purpose") end)
            GameUtil.AsyncLoad('a.txt.qvrext', note)
            """);
        _world.RunUntil(() => !ResourceCache.IsLoading());
        Assert.Equal("hello", _host.Run("return seen()"));
        // Both parts must be in the same log entry, so that the error can be matched to its
        // callback.
        Assert.Contains(_host.Errors, error => error.Contains("on purpose") && error.Contains("callback: my function"));
    }

    [Fact]
    public void UnloadingWaitsForLoadsAndHoldsNewOnesBack()
    {
        // The unload is requested while the load is still pending, and its callback must come
        // after the load's answer: "hello" before "unloaded".
        _host.Run("""
            GameUtil.AsyncLoad('a.txt.qvrext', note)
            GameUtil.UnloadUnusedAssets(function() got[#got + 1] = "unloaded" end)
            """);
        _world.RunUntil(() => !ResourceCache.IsLoading());
        _world.Write("b.txt.qvrext", "b.txt", "late");
        _world.RunFrames(1);
        _host.Run("GameUtil.AsyncLoad('b.txt.qvrext', note)");
        _world.RunUntil(() => !ResourceCache.IsLoading());
        Assert.Equal("hello unloaded late", _host.Run("return seen()"));
        _world.Write("c.txt.qvrext", "c.txt", "later");
        // Here the order is turned round: the load is requested right after the unload and has to
        // wait for it, so "unloaded" comes before "later".
        _host.Run("""
            GameUtil.UnloadUnusedAssets(function() got[#got + 1] = "unloaded" end)
            GameUtil.AsyncLoad('c.txt.qvrext', note)
            """);
        _world.RunUntil(() => !ResourceCache.IsLoading());
        Assert.Equal("hello unloaded late unloaded later", _host.Run("return seen()"));
        // The callback is optional, and leaving it out and passing nil are two different cases for
        // a function called from Lua. Neither may log an error.
        _host.Run("GameUtil.UnloadUnusedAssets() GameUtil.UnloadUnusedAssets(nil)");
        _world.RunFrames(3);
        Assert.Empty(_host.Errors);
    }

    [Fact]
    public void FilesAreReadWrittenAndDeleted()
    {
        // A zero byte, a byte that isn't valid UTF-8 and a line feed: reading has to keep all
        // three, so the script must see length 3 and 255 as the second byte. The script asks for
        // RAW.bin, so case is ignored here as well.
        File.WriteAllBytes(Path.Join(_world.Folder, "raw.bin"), [0, 255, 10]);
        Assert.Equal("3 255 nil", _host.Run("""
            local text = GameUtil.ReadFileAllContent('RAW.bin')
            return #text .. ' ' .. text:byte(2) .. ' ' .. tostring(GameUtil.ReadFileAllContent('missing'))
            """));
        // Creating and deleting take the full path, while IsFileExist is given the path relative
        // to the assets folder. io.open doesn't create folders, so the script would fail at close
        // if CreateDirectoryForFile hadn't made both levels.
        Assert.Equal("true false", _host.Run("""
            local path = GameUtil.GetAssetsPath() .. '/new/folder/file.txt'
            GameUtil.CreateDirectoryForFile(path)
            io.open(path, 'w'):close()
            local before = GameUtil.IsFileExist('new/folder/file.txt')
            GameUtil.DeleteFile(path)
            return tostring(before) .. ' ' .. tostring(GameUtil.IsFileExist('new/folder/file.txt'))
            """));

        // Each answer becomes the success flag followed by the number of bytes, or by "nil"
        // without data: the three bytes of raw.bin give "true3", a missing file "falsenil".
        _host.Run("""
            function bytes(ok, url, data) got[#got + 1] = tostring(ok) .. (data and #data.string or "nil") end
            GameUtil.LoadTexture(GameUtil.GetAssetsPath() .. '/raw.bin', bytes)
            """);
        // The second request starts only after the first has been answered, which fixes the order
        // of the entries in got.
        _world.RunUntil(() => _host.Run("return #got") == "1");
        _host.Run("GameUtil.LoadTexture('/missing', bytes)");
        _world.RunUntil(() => _host.Run("return #got") == "2");
        Assert.Equal("true3 falsenil", _host.Run("return seen()"));
    }
}
