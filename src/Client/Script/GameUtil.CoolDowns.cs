using Client.Lua;
using Client.UI.Hud;
using Engine.UI;
using Engine.UI.Elements;
using Engine.WKit.Widgets;

namespace Client.Script;

/// <summary>The pictures that show the cool-downs.</summary>
public static partial class GameUtil
{
    /// <summary>
    /// Shows a cool-down on an object's image: the object, the id, whether the image empties and hides at the end, and maybe
    /// the objects of an overlay and of a label.
    /// </summary>
    public static int AddEUICoolDownComponent(nint L)
    {
        const string Name = nameof(AddEUICoolDownComponent);
        CheckCoolDown(L, Name);
        GameObject target = LuaArgument.Bound<GameObject>(L, 1);
        LuaArgument.Check(target.GetComponent<Image>() is not null, $"{Name}: gameobject must have Image Component");
        int count = LuaNativeApi.lua_gettop(L);
        GameObject? gray = count > 3 ? LivingObjectAt(L, 4) : null, label = count == 5 ? LivingObjectAt(L, 5) : null;
        Image? grayImage = gray?.GetComponent<Image>();
        Text? labelText = label?.GetComponent<Text>();
        LuaArgument.Check(gray is null || grayImage is not null, $"{Name}: gray gameobject must have Image Component");
        LuaArgument.Check(label is null || labelText is not null, $"{Name}: label gameobject must have Text Component");

        EUICoolDownComponent display = target.GetOrAddComponent<EUICoolDownComponent>();
        display.CDIndex = LuaNativeApi.lua_tointeger(L, 2);
        display.IsForward = LuaNativeApi.lua_toboolean(L, 3);
        display.GraySprite = grayImage ?? display.GraySprite;
        display.DescLabel = labelText ?? display.DescLabel;
        target.SetActive(true);
        return 0;
    }

    /// <summary>The same for a sprite of the widget toolkit, which has no label.</summary>
    public static int AddCoolDownComponent(nint L)
    {
        const string Name = nameof(AddCoolDownComponent);
        CheckCoolDown(L, Name);
        bool hasGray = LuaNativeApi.lua_gettop(L) == 4;
        LuaArgument.Check(!hasGray || LuaNativeApi.lua_isuserdata(L, 4), $"{Name}: param 4 must be gameobject");
        GameObject target = LuaArgument.Bound<GameObject>(L, 1);
        LuaArgument.Check(target.GetComponent<WKBasicSprite>() is not null, $"{Name}: gameobject must have WKSprite Component");
        WKBasicSprite? gray = hasGray ? LuaArgument.Bound<GameObject>(L, 4).GetComponent<WKBasicSprite>() : null;
        LuaArgument.Check(!hasGray || gray is not null, $"{Name}: gray gameobject must have WKSprite Component");

        CoolDownComponet display = target.GetOrAddComponent<CoolDownComponet>();
        display.CDIndex = LuaNativeApi.lua_tointeger(L, 2);
        display.IsForward = LuaNativeApi.lua_toboolean(L, 3);
        display.GraySprite = gray ?? display.GraySprite;
        target.SetActive(true);
        return 0;
    }

    /// <summary>Ends the display of an object at its next frame; the cool-down runs on.</summary>
    public static int StopEUICoolDownComponent(nint L)
    {
        LuaArgument.Check(LuaNativeApi.lua_isuserdata(L, 1), "AddEUICoolDownComponent: param 1 must be gameobject");
        if (LuaArgument.Bound<GameObject>(L, 1).GetComponent<EUICoolDownComponent>() is { } display)
            display.CDIndex = 0;
        return 0;
    }

    private static void CheckCoolDown(nint L, string name)
    {
        LuaArgument.Check(LuaNativeApi.lua_isuserdata(L, 1), $"{name}: param 1 must be gameobject");
        LuaArgument.Check(LuaNativeApi.lua_isnumber(L, 2), $"{name}: param 2 must be int");
        LuaArgument.Check(LuaNativeApi.IsBoolean(L, 3), $"{name}: param 3 must be boolean");
    }

    private static GameObject? LivingObjectAt(nint L, int index)
        => LuaObjectTranslator.GetObject(L, index) is GameObject target && target.Exists() ? target : null;
}
