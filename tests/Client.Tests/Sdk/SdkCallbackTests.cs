/*
 * Feeds reports to the SDK callback components and checks what Lua listeners and the log get.
 * Listeners append to script globals, which the test reads back with a further Run, and errors
 * raised in Lua gather in the host's Errors. xUnit makes a new instance per case, so world and
 * interpreter are fresh, but the platform and the log event are static and must be put back by the
 * test that changes them.
 */
using Client.Sdk.Callbacks;
using Client.Tests.Lua;
using Engine.Device;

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
        // The listener appends before it raises, so the report with code 2 still shows as
        // "u2nil;", and later reports must arrive in spite of the error.
        _host.Run("""
            heard = ""
            GameObject.Find("OZCallback"):GetComponent("OZSDKCallback"):RegisterSDKCallback(function(report)
                heard = heard .. report.uid .. report.code .. tostring(report.msg) .. ";"
                if report.code == 2 then error("a stone") end
            end)
            """);
        receiver.AndroidCallback("""{ "code": 2, "uid": "u" }""");
        // None of these may reach the listener: a text cut short, an array instead of an object,
        // and an unpaired surrogate in the text itself.
        foreach (string damaged in new[] { """{ "code": """, "[]", "{ \"msg\": \"\ud800\" }" })
            receiver.AndroidCallback(damaged);
        receiver.AndroidCallback("""{ "code": 1, "uid": "v", "msg": "in", "more": 3 }""");
        // Values of another kind are converted: "1" becomes 1 and 42 becomes "42". The escaped
        // lone surrogate makes only msg nil, giving "421nil;".
        receiver.AndroidCallback("""{ "code": "1", "uid": 42, "msg": "\udc00", "session": {} }""");
        // A list is no number, so code falls to 0, and true becomes the text "True".
        receiver.AndroidCallback("""{ "code": [], "uid": true }""");
        Assert.Equal("u2nil;v1in;421nil;True0nil;", _host.Run("return heard"));
        Assert.All(_host.Errors, error => Assert.Contains("a stone", error));
    }

    /// <summary>Only iPhones report the cut-out photo here.</summary>
    [Theory]
    [InlineData(PlatformKind.IPhone, """{ "callBackEvent": 8, "url": "u", "iscircle": "1" }""", "10000 u1")]
    [InlineData(PlatformKind.IPhone, """{ "callBackEvent": 8, "url": "u", "code": "-1" }""", "-1 0")]
    [InlineData(PlatformKind.Android, """{ "callBackEvent": 8, "url": "u" }""", "10000 ")]
    public void ACutOutPhotoReachesWhoAskedForIt(PlatformKind platform, string report, string expected)
    {
        DeviceInfo.Platform = platform;
        try
        {
            RQSDKCallback.InitSdkCallBack();
            // The function note is global so that the removal below can name the same one. A
            // report without a code arrives as 10000.
            _host.Run("""
                photo = ""
                function note(url, isCircle) photo = photo .. url .. isCircle end
                RQSDKCallback.AddOnHeadPhotoCallback(note)
                GameObject.Find("RQAndroidCallback"):GetComponent("RQSDKCallback"):RegisterSDKCallback(function(report) code = report.code end)
                """);
            GameObject.FindAny<RQSDKCallback>()!.OnSdkCallback(report);
            Assert.Equal(expected, _host.Run("RQSDKCallback.RemoveOnHeadPhotoCallback(note) return code .. ' ' .. photo"));
            Assert.Empty(_host.Errors);
        }
        finally
        {
            DeviceInfo.Platform = PlatformKind.WindowsPlayer;
        }
    }

    [Fact]
    public void ATokenStaysOutOfTheCopiesOfTheLog()
    {
        List<string> copy = [];
        void Note(string message, string stackTrace, Engine.LogKind kind) => copy.Add(message);
        Engine.Log.ReceivedAnyThread += Note;
        try
        {
            TavrenSDKCallback.InitCallback()!.OnLoginSuc("token=abc");
        }
        finally
        {
            Engine.Log.ReceivedAnyThread -= Note;
        }
        // The whole list is compared, so any line that carries the token fails the test.
        Assert.Equal(
            [
                "Callback->InitCallback",
                "Callback->OnLoginSuc...",
                "***********************TavrenLuaCallback LOG START***********************",
                "TavrenLuaCallback :...",
                "***********************TavrenLuaCallback LOG END*************************",
            ],
            copy);
    }
}
