using System.Net.Sockets;
using Client.Diagnostics;
using Client.Tests.App;
using Client.Tests.Lua;

namespace Client.Tests.Diagnostics;

public sealed class AutorelTests : IDisposable
{
    private readonly World _world = new();
    private readonly ScriptHost _scripts = new();

    public AutorelTests() => Testrel.Port = 0;

    public void Dispose()
    {
        _world.Dispose();
        _scripts.Dispose();
    }

    [Fact]
    public async Task TestToolCallsTheFunctionsThatScriptsRegister()
    {
        SleepingEntry.Add().IsAutoTest = true;
        _scripts.Run("""
            heard = ''
            function Walk(text) heard = heard .. text .. ';' end
            function Fail() error('on purpose') end
            local hooks = Autorel.get_Instance()
            for _, name in ipairs { 'Walk', 'Walk', 'Fail', 'Gone' } do hooks:RegisterCallBack(name) end
            hooks:UnRigisterCallBack('Gone')
            """);
        _world.RunFrame(0.1f);
        using TcpClient tool = new();
        tool.Connect(Autorel.Instance.GameObject.GetComponent<TestrelAgent>()!.Address);
        using StreamReader reader = new(tool.GetStream());
        tool.GetStream().Write("Walk to the 灯\nFail\nWalk\nGone x\n"u8);
        List<string?> answers = [];
        for (int i = 0; i < 4; i++)
        {
            Task<string?> answer = reader.ReadLineAsync();
            Eventually.True(() =>
            {
                _world.RunFrame(0.01f);
                return answer.IsCompleted;
            });
            answers.Add(await answer);
        }
        Assert.Equal(["call rigister func:Walk", "call rigister func:Fail", "call rigister func:Walk", "no such func:Gone"], answers);
        Assert.Equal("to the 灯;;", _scripts.Run("return heard"));
        Assert.Contains("on purpose", Assert.Single(_scripts.Errors));
    }

    [Fact]
    public void OnlyTestRunsLetSomebodyIn()
    {
        SleepingEntry.Add().IsAutoTest = false;
        Autorel hooks = Autorel.Instance;
        _world.RunFrame(0.1f);
        Assert.Null(hooks.GameObject.GetComponent<TestrelAgent>());
        Assert.Same(hooks, Autorel.Instance);
    }

    [Fact]
    public void ScriptsReachStaticTexts()
        => Assert.Equal("mine testComponent testID wLua wLuaID", _scripts.Run("""
            MyComponent.set_componentName('mine')
            local name = MyComponent.get_componentName()
            GameObject.GameObject('sample'):AddComponent('MyComponent')
            return table.concat({ name, MyComponent.get_componentName(), MyComponent.get_componentID(), MyComponent.getLuaName(), MyComponent.getLuaID() }, ' ')
            """));
}
