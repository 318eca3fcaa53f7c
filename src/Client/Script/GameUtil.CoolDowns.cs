using Client.Lua;
using Client.Timers;
using Client.UI.Hud;
using Engine.UI.Elements;
using Engine.WKit.Widgets;

namespace Client.Script;

/// <summary>Cool-downs, and the pictures that show them.</summary>
public static partial class GameUtil
{
    /// <summary>Starts a cool-down, or changes it; milliseconds.</summary>
    [ScriptFunction(IsLenient = true)]
    public static void AddCoolDownData(int id, int remaining, int total)
        => TimeUtil.Server.AddCoolDownData(id, remaining / 1000f, total / 1000f);

    /// <summary>Starts a cool-down anew with its whole time.</summary>
    [ScriptFunction(IsLenient = true)]
    public static void UpdateCoolDownData(int id, int total) => AddCoolDownData(id, total, total);

    /// <summary>The remaining and the whole time of a cool-down, in seconds.</summary>
    [ScriptFunction(IsLenient = true)]
    public static (float Remaining, float Total) GetCoolDownData(int id)
        => TimeUtil.Server.GetCoolDownData(id) is { } data ? (data.remaining, data.total) : default;

    /// <summary>Shows a cool-down on an object's image, which empties and hides at the end if it runs forward.</summary>
    /// <param name="target">The object with the image.</param>
    /// <param name="id">The cool-down.</param>
    /// <param name="isForward">Whether the image empties.</param>
    /// <param name="gray">The object of an overlay.</param>
    /// <param name="label">The object of a text for the seconds.</param>
    [ScriptFunction]
    public static void AddEUICoolDownComponent(
        GameObject target, int id, [ArgumentError("AddEUICoolDownComponent: param 3 must be boolean")] bool isForward,
        object? gray = null, object? label = null)
    {
        const string name = nameof(AddEUICoolDownComponent);
        Need<Image>(target, name, "gameobject", "Image");
        Image? grayImage = gray is GameObject overlay && overlay.Exists() ? Need<Image>(overlay, name, "gray gameobject", "Image") : null;
        Text? labelText = label is GameObject words && words.Exists() ? Need<Text>(words, name, "label gameobject", "Text") : null;

        EUICoolDownComponent display = target.GetOrAddComponent<EUICoolDownComponent>();
        display.CDIndex = id;
        display.IsForward = isForward;
        display.GraySprite = grayImage ?? display.GraySprite;
        display.DescLabel = labelText ?? display.DescLabel;
        target.SetActive(true);
    }

    /// <summary>The same for a sprite of the widget toolkit, which has no label.</summary>
    [ScriptFunction]
    public static void AddCoolDownComponent(
        GameObject target, int id, [ArgumentError("AddCoolDownComponent: param 3 must be boolean")] bool isForward, GameObject? gray = null)
    {
        const string name = nameof(AddCoolDownComponent);
        Need<WKBasicSprite>(target, name, "gameobject", "WKSprite");
        WKBasicSprite? graySprite = gray is null ? null : Need<WKBasicSprite>(gray, name, "gray gameobject", "WKSprite");

        CoolDownComponet display = target.GetOrAddComponent<CoolDownComponet>();
        display.CDIndex = id;
        display.IsForward = isForward;
        display.GraySprite = graySprite ?? display.GraySprite;
        target.SetActive(true);
    }

    /// <summary>Ends the display of an object at its next frame; the cool-down runs on.</summary>
    [ScriptFunction(ErrorName = nameof(AddEUICoolDownComponent))]
    public static void StopEUICoolDownComponent(GameObject target) => target.GetComponent<EUICoolDownComponent>()?.CDIndex = 0;

    private static T Need<T>(GameObject target, string function, string argument, string component) where T : Component
        => target.GetComponent<T>() ?? throw LuaArgument.Wrong($"{function}: {argument} must have {component} Component");
}
