namespace Client.Tests.Lua;

/// <summary>Classes whose members for scripts are agreed to the last one.</summary>
public sealed class WrapperTableTests
{
    [Theory]
    [InlineData("SDKProxy", """
        GetSdkInterface ResetInterface PlatformcanShowFAQ OpenQuestionnaireUrl Init InitSDK SDKChannel AgreementView
        isZephwynInstalled Login Logout SwitchAccount Pay ShowFloatView RemoveFloatView SubmitGameData IsSupportLogout
        IsSupportUserCenter ShowUserCenter StartWsqService GoStoreCommit FAQRoleLevel StartCustomerService BIEnterGame
        BICreateRole GetOtherProperty Share biStatistics Exit ShowSDKTip CheckPromoPurchase ConsumePromoPurchase OpenWebPage
        GetMessageReadState RoleLogin RoleLogout OpenCafeHome unbind
        """)]
    [InlineData("UploadPhoto", """
        get_is_debug set_is_debug SetUploadAttr OpenAndroidCamera OpenAndroidPhotoDir OnUploadPhoto OnUploadPhotoOnIOS DownLoadPhoto
        SetApkUrl OpenApkUrl get_isnil unbind
        """)]
    [InlineData("SysInfo", """
        getCpuCoreNumber getCurCpuFreq getCpuMinFreq getCpuMaxFreq getCpuNameChip getCpuCoreName GetTotalMemory GetAvailMemory
        getGPUDeviceName getGPUDeviceVendor getGPUMemorySize getGPUShaderLevel supportMultiThreaded getBRAND getMODEL getSDKVersion unbind
        """)]
    [InlineData("TavrenSDKCallback", "InitCallback RegisterSDKCallback OnInitSuc OnLoginSuc OnPaiySuc OnLogout get_isnil unbind")]
    [InlineData("DunmorSDKCallback", """
        InitCallback RegisterSDKCallback RegisterSDKCallbackNative OnInitSuc OnLoginSuc OnPaiySuc OnLogout OnSwitchLogin get_isnil unbind
        """)]
    [InlineData("U8SDKCallback", """
        InitCallback RegisterSDKCallback OnInitSuc OnLoginSuc OnSwitchLogin OnLogout OnPaySuc OnRealName get_isnil unbind
        """)]
    [InlineData("VXGameSession", """
        ConnectToServer Close Instance OnPrtc_Challenge OnPrtc_KeyExchange SetPing SetPong unbind Tick SendLuaProtocol
        GetProtocols SetToken GetPing
        """)]
    [InlineData("EUIMsgHandler", "UnTouch AddLuaEventHandler AddCustomClickEventHandler get_isnil unbind SetMsgTable Touch")]
    [InlineData("LoopScrollPrefabSource", "InitPool SetCellbackGetPrefabNameByIndex unbind")]
    [InlineData("CommonTips", "get_tips_id set_tips_id GetTipsID get_isnil unbind")]
    [InlineData("PointerClickTrigger", "get_onTrigger get_isnil unbind")]
    [InlineData("Octets", "Octets fromString getBytes buffer replace replaceByPos getStringUnicode setStringUnicode unbind")]
    public void MembersAreTheAgreedOnes(string name, string members)
    {
        using ScriptHost host = new();
        string? found = host.Run($"local t = {{}}; for k in pairs(mt{name}) do t[#t + 1] = k end return table.concat(t, ' ')");
        Assert.Equal(Sort(members), Sort(found!));
    }

    private static string Sort(string names)
        => string.Join(' ', names.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries).Order(StringComparer.Ordinal));
}
