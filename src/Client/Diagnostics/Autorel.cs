using Client.Core;
using Client.Lua;
using Client.Settings;

namespace Client.Diagnostics;

/// <summary>Lets a test tool play the game, on an object of its own: scripts say which of their functions it may call.</summary>
[ForScripts]
public sealed class Autorel : ScriptComponent
{
    /// <summary>The one in the scene, or a new one.</summary>
    public static Autorel Instance => Singleton<Autorel>.Instance;

    public override void OnCreate() => GameObject.SurvivesSceneLoads = true;

    /// <remarks>Scripts can make this component in any run, but only test runs let somebody in.</remarks>
    public override void OnStart()
    {
        if (ClientHost.Instance.IsAutoTest)
            GameObject.GetOrAddComponent<TestrelAgent>();
    }

    /// <summary>Lets the tool call a global function of the scripts, which gets the tool's text.</summary>
    public void RegisterCallBack(string name)
    {
        if (Testrel.RegisteredNames.Contains(name))
        {
            Log.Warning($"testrel func '{name}' already exit!");
            return;
        }
        Testrel.Register(name, text =>
        {
            ScriptFunction.Call(name, text);
            return "call rigister func:" + name;
        });
        Log.Info("register testrel func:" + name);
    }

    public void UnRigisterCallBack(string name)
    {
        Testrel.Unregister(name);
        Log.Info("unregister testrel func:" + name);
    }
}
