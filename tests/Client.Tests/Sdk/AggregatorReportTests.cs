/*
 * Checks how reports of the aggregator SDK reach Lua and how statistics calls reach the phone. A
 * test sets up a PhoneStage, registers a Lua callback and then posts a report or calls a proxy
 * function. What the callback heard, the calls the app noted and the logged errors are the
 * results. Statistics depend on the host's IsOpenLogReport switch.
 */
using Client.Sdk.Android;
using Client.Settings;

namespace Client.Tests.Sdk;

public sealed class AggregatorReportTests
{
    /// <summary>
    /// Expected texts list the event, isSuc, userID, addiction level, isTemp, age and birth. The
    /// info "1_1_17_2004" fills the last four; without it they are 0, false, 100 and 0. Too few
    /// parts log an error, but the login still arrives with these defaults. Text that is no JSON is
    /// dropped silently, while an isSuc of "maybe" logs an error and nothing is heard. For a
    /// payment, the 30 of "order_30" becomes the age.
    /// </summary>
    [Theory]
    [InlineData("OnLoginSuc", """{"isSuc":true,"userID":42,"addictioninfo":"1_1_17_2004"}""", "0 true 42 1 true 17 2004", null)]
    [InlineData("OnLoginSuc", """{"isSuc":" False ","userID":"u"}""", "0 false u 0 false 100 0", null)]
    [InlineData("OnLoginSuc", """{"userID":null,"addictioninfo":"1_2"}""", "0 false nil 0 false 100 0", "Addiction Info Error:...")]
    [InlineData("OnLoginSuc", """{"isTemp":"1"}""", "0 false nil 0 false 100 0", null)]
    [InlineData("OnLoginSuc", "no JSON", "", null)]
    [InlineData("OnLoginSuc", """{"isSuc":"maybe"}""", "", "FormatException")]
    [InlineData("OnPaySuc", """{"message":"order_30"}""", "2 false nil nil false 30 nil", null)]
    [InlineData("OnPaySuc", """{"more":1}""", "2 nil", null)]
    [InlineData("OnPaySuc", """{"message":"order"}""", "2 nil", "Pay Suc data errro:...")]
    [InlineData("OnPaySuc", "[]", "2 nil", "Pay Suc data errro:...")]
    [InlineData("OnRealName", "u1_18", "3 false nil nil false 18 nil", null)]
    [InlineData("OnRealName", "u1", "", "RealName Info Error:...")]
    [InlineData("OnSwitchLogin", null, "1 nil", null)]
    public void ScriptsGetWhatTheSdkReports(string entry, string? report, string expected, string? error)
    {
        using PhoneStage stage = new();
        stage.Run("""
            heard = ''
            U8SDKCallback.InitCallback():RegisterSDKCallback(function(event, r)
                heard = event .. ' ' .. (r and table.concat({ tostring(r.isSuc), tostring(r.userID), tostring(r.andiAddictionLevel),
                    tostring(r.isTemp), r.age, tostring(r.birth) }, ' ') or 'nil')
            end)
            """);
        Messages.Post("(u8sdk_callback)", entry, report ?? "");
        // The empty script is there for its frame, which delivers the posted message.
        stage.Run("", frames: 1);
        Assert.Equal(expected, stage.Run("return heard"));
        Assert.Equal(error is null ? 0 : 1, stage.Scripts.Errors.Count);
        Assert.All(stage.Scripts.Errors, found => Assert.StartsWith(error!, found));
    }

    [Fact]
    public void StatisticsNeverStopALogin()
    {
        // The app throws when asked for initAppLog. The login event 0 must arrive all the same,
        // and the app is asked just once over both calls.
        NotingApp app = new() { Answers = { ["initAppLog"] = new JavaException("out of order") } };
        using PhoneStage stage = new(app);
        ClientHost.Instance.IsOpenLogReport = true;
        Assert.Equal("0", stage.Run("""
            local receiver = U8SDKCallback.InitCallback()
            receiver:RegisterSDKCallback(function(event) heard = event end)
            pcall(receiver.OnInitSuc, receiver)
            receiver:OnLoginSuc('{"userID":"u"}')
            return heard
            """));
        Assert.Equal(["initAppLog()"], app.Calls);
    }

    [Fact]
    public void ReportsGoOutWhenTheBuildIsToReport()
    {
        NotingApp app = new();
        using PhoneStage stage = new(app);
        const string Reports = "AppLogSDKProxy.ReportLevelUp(3) AppLogSDKProxy.ReportCustomEvent('e', { 'a', 'b' }, { 'c' }, {}, { 1, 2 }) AppLogSDKProxy.ReportRegister('u')";
        // The same script runs with the switch off and then on, so the three noted calls come from
        // the second run alone. Lists keep their order, and an empty one is still passed on; the
        // name given to ReportRegister isn't.
        stage.Run(Reports);
        Assert.Empty(app.Calls);
        ClientHost.Instance.IsOpenLogReport = true;
        stage.Run(Reports);
        Assert.Equal(["reportLevelUp(3)", "reportPardelCustomEvent(e, [a b], [c], [], [1 2])", "reportRegister()"], app.Calls);
        Assert.Empty(stage.Scripts.Errors);
    }
}
