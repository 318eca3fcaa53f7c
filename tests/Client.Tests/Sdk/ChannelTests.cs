/*
 * Runs the SDK proxy from Lua for the different channels. Some tests use the simulated phone,
 * which answers by itself, and check the events that scripts hear. Others give the stage a
 * NotingApp, which records each call to the activity and returns prepared answers. In both kinds
 * the channel is chosen first, and the SDK object made for it stays in use until it is reset.
 */
using Client.Sdk;
using Client.Sdk.Android;
using Client.Settings;
using Engine.Device;

namespace Client.Tests.Sdk;

public sealed class ChannelTests
{
    /// <summary>
    /// Fourteen fields in the order in which the aggregator channel reads them, from product id to
    /// extension; the JSON expected of pay further down shows which is which.
    /// </summary>
    private const string Order = "{ 'gem', 'Gem', 'shiny', 600, 1, 60, '7', 'Isle', 'r1', 'Ann', 30, 'url', '0', 'x' }";

    /// <summary>Setting the channel, logging in, paying and logging out against the simulated store.</summary>
    [Theory]
    [InlineData(7, "Brakka")]
    [InlineData(8, "Korea")]
    [InlineData(9, "Tavren")]
    [InlineData(10, "Solvig")]
    [InlineData(11, "Eskar")]
    [InlineData(13, "Morlane")]
    [InlineData(14, "Vistor")]
    [InlineData(15, "Morlane2")]
    [InlineData(16, "Dunmor")]
    [InlineData(17, "Tavren2")]
    public void AScriptLogsInPaysAndLogsOut(int channel, string name)
    {
        using PhoneStage stage = new();
        // The name has to belong to the channel number, because it selects the callback class. A
        // login's payload is cut down to its user id, and other events keep their whole payload.
        stage.Run($$"""
            heard = ''
            GameUtil.SetProxySDK({{channel}})
            {{name}}SDKCallback.InitCallback():RegisterSDKCallback(function(event, payload)
                heard = heard .. event .. (event == EU8SDKCallbackEvent.Login and payload:match('"userID":"([%w-]+)"') or payload) .. ';'
            end)
            SDKProxy.Login()
            """, frames: 2);
        // Each step gets its own run with two frames, so its answer has arrived before the next
        // step begins.
        stage.Run("SDKProxy.Pay({ 'order' })", frames: 2);
        stage.Run("SDKProxy.Logout()", frames: 2);
        // Login is event 0, payment 2 and logout 1, which comes with an empty payload.
        Assert.Equal("""0simulated-player;2{"message":"simulated_30"};1;""", stage.Run("return heard"));
        Assert.Empty(stage.Scripts.Errors);
    }

    [Theory]
    [InlineData(1, "RQAndroidCallback", "RQ")]
    [InlineData(3, "ZephCallback", "Zeph")]
    [InlineData(4, "KiroCallback", "Kiro")]
    public void ScriptsOfOtherChannelsGetRecords(int channel, string receiver, string name)
    {
        using PhoneStage stage = new();
        // These channels report through a component on a named object, and the script gets a
        // record instead of an event with text. The numbers differ as well: login is 1, payment 3
        // and logout 2, each followed here by the code 0 for success.
        stage.Run($$"""
            heard = ''
            GameUtil.SetProxySDK({{channel}})
            GameObject.Find('{{receiver}}'):GetComponent('{{name}}SDKCallback'):RegisterSDKCallback(function(record)
                heard = heard .. record.callBackEvent .. record.openId .. record.code .. ';'
            end)
            SDKProxy.Login()
            SDKProxy.Pay({})
            SDKProxy.Logout()
            """, frames: 2);
        Assert.Equal("1simulated-player0;3simulated-player0;2simulated-player0;", stage.Run("return heard"));
        Assert.Empty(stage.Scripts.Errors);
    }

    [Fact]
    public void TheAggregatorGivesItsOwnRecords()
    {
        using PhoneStage stage = new();
        // The aggregator's logout comes without a record, hence the nil. A payment's record has no
        // user id, but it does carry the 30 that the simulated phone reports as age.
        stage.Run($$"""
            heard = ''
            GameUtil.SetProxySDK(6)
            U8SDKCallback.InitCallback():RegisterSDKCallback(function(event, result)
                heard = heard .. event .. (result and tostring(result.userID) .. result.age or 'nil') .. ';'
            end)
            SDKProxy.Login()
            SDKProxy.Pay({{Order}})
            SDKProxy.Logout()
            """, frames: 2);
        Assert.Equal("0simulated-player30;2nil30;1nil;", stage.Run("return heard"));
        Assert.Empty(stage.Scripts.Errors);
    }

    /// <summary>
    /// Expected texts are the event and the code without a space: "3-2" is event 3 with -2 for a
    /// cancelled call, "1-1" is event 1 with -1 for a failed one, and "180" is event 18 with 0.
    /// Statistics get no answer, so nothing is heard.
    /// </summary>
    [Theory]
    [InlineData("Login()", "Failure", "1-1")]
    [InlineData("Pay({ 'a' })", "Cancel", "3-2")]
    [InlineData("Share({ 'a' })", "Cancel", "17-2")]
    [InlineData("GetOtherProperty()", "Success", "40")]
    [InlineData("IsSupportUserCenter()", "Success", "180")]
    [InlineData("IsSupportLogout()", "Failure", "19-1")]
    [InlineData("PlatformcanShowFAQ('', 30)", "Success", "200")]
    [InlineData("biStatistics('whateverAScriptCounts', { 'a' })", "Success", "")]
    public void CallsToTheSimulatedPhoneEndAsADeveloperChooses(string call, string answer, string expected)
    {
        using PhoneStage stage = new();
        // The answer has to be chosen before the call, since the simulated phone answers with what
        // is set.
        stage.Run($$"""
            heard = ''
            GameUtil.SetProxySDK(1)
            GameObject.Find('RQAndroidCallback'):GetComponent('RQSDKCallback'):RegisterSDKCallback(function(record)
                heard = heard .. record.callBackEvent .. record.code
            end)
            SimulatedPhone.Answer = PhoneAnswer.{{answer}}
            SDKProxy.{{call}}
            """, frames: 2);
        Assert.Equal(expected, stage.Run("return heard"));
        Assert.Empty(stage.Scripts.Errors);
    }

    [Fact]
    public void TheSimulatedPhoneReportsWhatItsPlayerDoesOutsideTheGame()
    {
        using PhoneStage stage = new();
        // Scripts read the notch from SystemInfoBridge, so the object has to exist under its
        // expected name before the phone reports one.
        new GameObject(SystemInfoBridge.ObjectName).AddComponent<SystemInfoBridge>();
        stage.Run("""
            heard = ''
            GameUtil.SetProxySDK(6)
            U8SDKCallback.InitCallback():RegisterSDKCallback(function(event, result)
                heard = heard .. event .. (result and tostring(result.isSuc) .. tostring(result.isSwitchAccount) .. result.age or 'nil') .. ';'
            end)
            SimulatedPhone.SwitchLogin()
            SDKProxy.Login()
            SimulatedPhone.ReportRealName()
            SimulatedPhone.HasNotch = true
            """, frames: 2);
        stage.Run("SimulatedPhone.Answer = PhoneAnswer.Cancel SDKProxy.Login() SDKProxy.Logout()", frames: 2);
        // The first login follows an account switch and is marked as one. The cancelled login
        // still arrives, with isSuc false, but the cancelled logout brings no event at all. The
        // closing 80 is the height of the notch.
        Assert.Equal("1nil;0truetrue30;3falsefalse30;0falsefalse30; true80", stage.Run("return heard .. ' ' .. tostring(SystemInfoBridge.HASNOTCH) .. SystemInfoBridge.NOTCH_HEIGHT"));
        Assert.Empty(stage.Scripts.Errors);
    }

    /// <summary>What each kind of channel makes of a call.</summary>
    [Theory]
    [InlineData(1, "SDKProxy.Pay({ 'a', 2 })", "pay(a, 2)")]
    [InlineData(1, "SDKProxy.ShowUserCenter('x')", "showUserCenter()")]
    [InlineData(1, "return SDKProxy.IsSupportLogout()", "isSupportloginOut() false")]
    [InlineData(1, "SDKProxy.biStatistics('levelUp', { 3 })", "levelUp(3)")]
    [InlineData(1, "return SDKProxy.Exit()", " false")]
    [InlineData(1, "SDKProxy.PlatformcanShowFAQ('T', 30)", "isSupportQuestionnaire(30, T)")]
    [InlineData(1, "SDKProxy.OpenCafeHome('')", "")]
    [InlineData(3, "SDKProxy.Init() SDKProxy.Login()", "InitZeph(zeph-id) Login()")]
    [InlineData(4, "SDKProxy.Init() SDKProxy.Logout()", "InitKiro(kiro-id) KiroLogout()")]
    [InlineData(4, "return SDKProxy.isZephwynInstalled()", "isKiroAppInstalled() true")]
    [InlineData(9, "SDKProxy.Pay({ 'a', 'b' }) SDKProxy.SubmitGameData({ 'r' }) return SDKProxy.Exit()", "pay(a) submitExtraData(r) exit() true")]
    [InlineData(14, "SDKProxy.Pay({ 'a' }) SDKProxy.ShowSDKTip('x')", "paiy(a)")]
    [InlineData(8, "SDKProxy.ShowUserCenter('x') SDKProxy.OpenCafeHome('y') return SDKProxy.Exit()", "showUserCenter(x) openCafaHome(y) false")]
    [InlineData(11, "SDKProxy.AgreementView() return SDKProxy.SDKChannel()", "AgreementView() SDKChannel() north")]
    [InlineData(6, "return SDKProxy.Exit()", "isSupportExit() false")]
    [InlineData(6, "SDKProxy.ShowUserCenter('x')", "isSupportAccountCenter() showAccountCenter()")]
    [InlineData(6, "SDKProxy.Pay(" + Order + ")", """
        pay({"productId":"gem","productName":"Gem","productDesc":"shiny","price":600,"buyNum":1,"coinNum":60,"serverId":"7","serverName":"Isle","roleId":"r1","roleName":"Ann","roleLevel":30,"payNotifyUrl":"url","vip":"0","extension":"x"})
        """)]
    [InlineData(6, "SDKProxy.SubmitGameData({ 3, 'r1', 'Name', 12, 1001, 'S1', 50, 't1', 't2', 'v' })", """
        submitExtraData({"dataType":3,"roleID":"r1","roleName":"Name","roleLevel":"12","serverID":1001,"serverName":"S1","moneyNum":50,"roleCreateTime":"t1","roleLevelUpTime":"t2"})
        """)]
    public void CallsReachTheActivityAsTheChannelWantsThem(int channel, string script, string expected)
    {
        // Only the listed methods have prepared answers; a question without one, such as
        // isSupportloginOut, comes back false.
        NotingApp app = new() { Answers = { ["isKiroAppInstalled"] = true, ["SDKChannel"] = "north", ["isSupportAccountCenter"] = true } };
        using PhoneStage stage = new(app);
        (ClientHost.Instance.zephAppId, ClientHost.Instance.kiroAppId) = ("zeph-id", "kiro-id");
        ClientHost.Instance.proxySDK = (SdkProxyChannel)channel;
        // The SDK object is made before the script under test, once the channel and app ids are
        // set.
        stage.Run("sdk = SDKProxy.GetSdkInterface()");
        string? result = stage.Run(script);
        // The expected text is the noted calls, then a space and the script's result unless that
        // is nil. Exit on channel 1 thus gives " false": no call was made. On channel 9, pay and
        // submitExtraData pass on the first entry of the list alone, while the aggregator builds
        // JSON, where the level 12 turns into text and the tenth entry isn't sent.
        Assert.Equal(expected, string.Join(' ', app.Calls) + (result == "nil" ? "" : " " + result));
        Assert.Empty(stage.Scripts.Errors);
    }

    /// <summary>
    /// The aggregator's first order has thirteen fields instead of fourteen, and its second has a
    /// word where the price belongs. As no call is noted, an order is read completely before
    /// anything goes to the phone.
    /// </summary>
    [Theory]
    [InlineData(9, "SDKProxy.Pay({})")]
    [InlineData(9, "SDKProxy.RoleLogin('x')")]
    [InlineData(6, "SDKProxy.Pay({ 'a', 'b', 'c', 1, 1, 1, '', '', '', '', 1, '', '' })")]
    [InlineData(6, "SDKProxy.Pay({ 'a', 'b', 'c', 'much', 1, 1, '', '', '', '', 1, '', '', '' })")]
    public void WhatAChannelCantDoIsAnErrorAndSendsNothing(int channel, string script)
    {
        NotingApp app = new();
        using PhoneStage stage = new(app);
        ClientHost.Instance.proxySDK = (SdkProxyChannel)channel;
        // The parentheses around pcall keep only its first result, so the error message doesn't
        // follow the "false".
        Assert.Equal("false", stage.Run($"SDKProxy.GetSdkInterface() return (pcall(function() {script} end))"));
        Assert.Empty(app.Calls);
    }

    [Fact]
    public void AMissingMethodCostsALineAndNothingElse()
    {
        NotingApp app = new() { Answers = { ["login"] = new JavaException("no method login") } };
        using PhoneStage stage = new(app);
        Assert.Equal("on", stage.Run("GameUtil.SetProxySDK(9) SDKProxy.Login() return 'on'"));
        // The exception from the activity turns into one logged line. It doesn't reach the script,
        // which runs on to its return.
        Assert.Equal(["no method login"], stage.Scripts.Errors);
    }

    [Fact]
    public void ADesktopHasNoChannel()
    {
        using PhoneStage stage = new(platform: PlatformKind.WindowsPlayer);
        // Without a phone there is no SDK object, yet paying, logging in and reporting may still
        // be called and do nothing. The questions give fixed values; the two spaces after "false"
        // enclose the empty channel name.
        Assert.Equal("nil false  25 0 0 0.0.0.0 UnKnown 0 false", stage.Run("""
            GameUtil.SetProxySDK(2)
            SDKProxy.Login()
            SDKProxy.Pay({ 'a' })
            AppLogSDKProxy.ReportLevelUp(3)
            SystemInfoBridge.GetNotchInfo()
            return table.concat({ tostring(SDKProxy.GetSdkInterface()), tostring(SDKProxy.Exit()), SDKProxy.SDKChannel(),
                SystemInfoBridge.GetChannelId(), SystemInfoBridge.GetSubChannelId(), SystemInfoBridge.GetSdkDeviceId(),
                SystemInfoBridge.GetHostIp(), SysInfo.getBRAND(), SysInfo.GetAvailMemory(), tostring(SystemInfoBridge.HASNOTCH) }, ' ')
            """));
        Assert.Empty(stage.Scripts.Errors);
    }

    [Fact]
    public void AResetMakesANewSdk()
    {
        using PhoneStage stage = new();
        ClientHost.Instance.proxySDK = SdkProxyChannel.Tavren;
        IRQSDK? first = SDKProxy.GetSdkInterface();
        // The SDK object is made once and kept, so the same one comes back until ResetInterface
        // drops it.
        Assert.Same(first, SDKProxy.GetSdkInterface());
        SDKProxy.ResetInterface();
        Assert.NotSame(first, SDKProxy.GetSdkInterface());
    }
}
