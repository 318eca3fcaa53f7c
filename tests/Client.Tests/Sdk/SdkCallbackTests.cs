using Client.Sdk.Callbacks;
using Client.Tests.Lua;

namespace Client.Tests.Sdk;

public sealed class SdkCallbackTests : IDisposable
{
    private readonly World _world = new();
    private readonly ScriptHost _host = new();

    public void Dispose()
    {
        _world.Dispose();
        _host.Dispose();
    }

    [Fact]
    public void ScriptsGetEachReportAndAFaultyOneReachesNobody()
    {
        OZSDKCallback.InitSdkCallBack();
        OZSDKCallback.InitSdkCallBack();
        OZSDKCallback receiver = Assert.Single(GameObject.FindAll<OZSDKCallback>());
        _host.Run("""
            heard = ""
            GameObject.Find("OZCallback"):GetComponent("OZSDKCallback"):RegisterSDKCallback(function(report)
                heard = heard .. report.uid .. report.code .. tostring(report.msg) .. ";"
                if report.code == 2 then error("a stone") end
            end)
            """);
        receiver.AndroidCallback("""{ "code": 2, "uid": "u" }""");
        receiver.AndroidCallback("""{ "code": """);
        receiver.AndroidCallback("""{ "code": 1, "uid": "v", "msg": "in", "more": 3 }""");
        Assert.Equal("u2nil;v1in;", _host.Run("return heard"));
        Assert.All(_host.Errors, error => Assert.Contains("a stone", error));
    }
}
