using System.Text;
using Client.Lua;
using Client.Tests.Lua;
using Engine.Assets;
using Engine.Input;
using Engine.Rendering;
using Engine.UI.Canvases;
using Engine.UI.Events;

namespace Client.Tests.UI;

/// <summary>Panels from templates on a canvas of 1280 x 720, scripts that listen to them, and a player who uses them.</summary>
/// <remarks>The script <c>heard()</c> gives the calls of the message table <c>messages</c>, which has every function without "Obj".</remarks>
internal sealed class ScriptedPanel : IDisposable
{
    private readonly World _world;

    public ScriptedPanel()
    {
        ComponentTypes.Add(typeof(Client.UI.GUIRoot).Assembly);
        Graphics.Device.Resize(1280, 720);
        _world = new();
        Clock.UseSource(new FrameTime());
        Canvas = new GameObject("canvas", typeof(Canvas), typeof(GraphicRaycaster));
        new GameObject("events", typeof(EventSystem), typeof(StandaloneInputModule));
        Scripts.Run("""
            calls, me = {}, {}
            function note(...)
                local parts = { ... }
                for i = 1, select('#', ...) do parts[i] = parts[i] == me and 'me' or tostring(parts[i]) end
                calls[#calls + 1] = table.concat(parts, ' ')
            end
            function heard()
                local all = table.concat(calls, ', ')
                calls = {}
                return all
            end
            messages = setmetatable({ tick = function() end }, { __index = function(_, name)
                return not name:find('Obj$') and function(self, ...) note(name, ...) end or nil
            end })
            function open(panel, functions)
                local handler = panel:AddComponent('EUIMsgHandler')
                handler:SetMsgTable(functions or messages, me)
                handler:Touch(panel)
                return handler
            end
            """);
    }

    public ScriptHost Scripts { get; } = new();

    public GameObject Canvas { get; }

    public string? Heard => Scripts.Run("return heard()");

    public void Dispose()
    {
        Scripts.Dispose();
        _world.Dispose();
    }

    /// <summary>Puts a panel on the canvas; scripts find it under the name of its object.</summary>
    /// <param name="template">Its file; elements are placed from the middle of the screen.</param>
    /// <param name="asset">What every path in it leads to.</param>
    public GameObject Show(string template, EngineObject? asset = null)
    {
        AssetContent file = new("panel.template.json", Encoding.UTF8.GetBytes(template), (_, _) => asset);
        GameObject panel = ((GameObject)AssetKinds.Of(file.Path)!.Read(file)!).Clone(Canvas.Transform);
        Name(panel);
        Frames();
        return panel;
    }

    /// <summary>Makes an object and all below it globals of the scripts.</summary>
    public void Name(GameObject target)
    {
        LuaHelper.PushObject(Scripts.L, target);
        LuaNativeApi.SetGlobal(Scripts.L, target.Name);
        foreach (Transform child in target.Transform.Children)
            Name(child.GameObject);
    }

    /// <summary>An element of the panels by its name.</summary>
    public GameObject Find(string name) => GameObject.FindAll<Transform>().First(element => element.Name == name).GameObject;

    public void Frames(int count = 1, float seconds = 0.02f)
    {
        for (int i = 0; i < count; i++)
            _world.RunFrame(seconds);
    }

    /// <param name="x">From the middle of the screen, as in the template.</param>
    /// <param name="y">Upwards.</param>
    public void MoveTo(float x, float y) => Feed(InputEvent.MouseMoved(new(640f + x, 360f + y)));

    public void Press(float x, float y)
    {
        MoveTo(x, y);
        Feed(InputEvent.MouseDown(0));
    }

    public void Release() => Feed(InputEvent.MouseUp(0));

    public void Click(float x, float y)
    {
        Press(x, y);
        Release();
    }

    public void Type(KeyCode key)
    {
        UserInput.Feed(InputEvent.KeyDown(key));
        Feed(InputEvent.KeyUp(key));
    }

    public void Feed(InputEvent input)
    {
        UserInput.Feed(input);
        Frames();
    }
}
