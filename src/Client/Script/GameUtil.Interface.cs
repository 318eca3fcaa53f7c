using Client.Lua;
using Client.UI.Events;
using Client.UI.Motion;
using Engine.UI;
using Engine.UI.Controls;
using Engine.UI.Elements;
using Engine.WKit.Widgets;

namespace Client.Script;

/// <summary>Lists, drags and progress bars.</summary>
public static partial class GameUtil
{
    /// <summary>Scrolls that would take less than these seconds are left out.</summary>
    private const float ShortestScroll = 0.1f;

    /// <summary>Has a function called with the place of a list, from 0 to 1 on each axis, whenever that changes.</summary>
    public static int OnScrolling(nint L)
    {
        LuaArgument.Check(LuaNativeApi.lua_isuserdata(L, 1), "LuaOnScrolling: first param must be userdata");
        LuaArgument.Check(LuaNativeApi.IsFunction(L, 2), "LuaOnScrolling: second param must be function");
        ScrollRect view = LuaArgument.Bound<ScrollRect>(L, 1);
        LuaFunctionRef? function = null;
        view.Hold(ref function, LuaFunctionRef.FromArgument(L, 2));
        view.OnValueChanged.AddListener(place => function?.Call(place));
        return 0;
    }

    /// <summary>Sets the functions of an element that can be dragged: for the beginning, the way and the end. Nil leaves one as it is.</summary>
    public static int AddDragListener(nint L)
    {
        LuaArgument.Check(LuaNativeApi.lua_isuserdata(L, 1), "LuaOnDragEnd: first param must be userdata");
        CheckFunction(2, "second");
        CheckFunction(3, "third");
        CheckFunction(4, "fourth");
        Dragable target = LuaArgument.Bound<Dragable>(L, 1);
        target.onBeginDragInLua = LuaFunctionRef.FromArgument(L, 2) ?? target.onBeginDragInLua;
        target.onDragingInLua = LuaFunctionRef.FromArgument(L, 3) ?? target.onDragingInLua;
        target.onDragEndInLua = LuaFunctionRef.FromArgument(L, 4) ?? target.onDragEndInLua;
        return 0;

        void CheckFunction(int index, string place)
            => LuaArgument.Check(LuaArgument.IsAbsent(L, index) || LuaNativeApi.IsFunction(L, index), $"LuaOnDragEnd: {place} param must be function");
    }

    /// <summary>Sets the function that runs when a drag of an object ends.</summary>
    public static int AddCustomDragEndEvent(nint L)
    {
        LuaArgument.Check(LuaNativeApi.lua_isuserdata(L, 1), "AddCustomDragEndEvent: first param must be userdata");
        LuaArgument.Check(LuaNativeApi.IsFunction(L, 2), "AddCustomDragEndEvent: second param must be function");
        LuaArgument.Bound<CustomDragEventHandler>(L, 1).CallAtEnd(LuaFunctionRef.FromArgument(L, 2));
        return 0;
    }

    /// <summary>Scrolls a list to a fraction of its way with a speed in units a second, then calls a function.</summary>
    public static int ScrollRectScrollTo(nint L)
    {
        LuaArgument.Check(LuaNativeApi.lua_isuserdata(L, 1), "ScrollRectScrollTo: param 1 must be userdata");
        LuaArgument.Check(LuaNativeApi.lua_isnumber(L, 2), "ScrollRectScrollTo: param 2 must be float");
        LuaArgument.Check(LuaNativeApi.lua_isnumber(L, 3), "ScrollRectScrollTo: param 3 must be float");
        if (LuaObjectTranslator.GetObject(L, 1) is not ScrollRect view || !view.Exists() || !view.Content.Exists() || !view.Viewport.Exists())
            return 0;
        EUITweenPosition? tween = view.Horizontal || view.Vertical
            ? Scroll(view.Content, view.Viewport, axis: view.Horizontal ? 0 : 1, LuaNativeApi.ToFloat(L, 2), LuaNativeApi.ToFloat(L, 3))
            : null;
        if (LuaCallback.FromArgument(L, 4) is not { } callback)
            return 0;
        bool hasFinished = false; // later scrolls of the list are none of the function's business
        if (tween is null)
            Finish();
        else
            tween.SetFinished(Finish);
        return 0;

        void Finish()
        {
            if (!hasFinished && callback.Begin(out _))
                callback.Run(arguments: 0, results: 0);
            hasFinished = true;
        }
    }

    /// <summary>Shows a value of a maximum as the filled part of a toolkit sprite; nothing of it hides the object.</summary>
    public static int SetProgress(nint L)
    {
        LuaArgument.Check(LuaNativeApi.lua_isuserdata(L, 1), "SetProgress: param 1 must be gameobject");
        LuaArgument.Check(LuaNativeApi.lua_isnumber(L, 2), "SetProgress: param 2 must be float");
        LuaArgument.Check(LuaNativeApi.lua_isnumber(L, 3), "SetProgress: param 3 must be float");
        GameObject target = LuaArgument.Bound<GameObject>(L, 1);
        WKBasicSprite? sprite = target.GetComponent<WKBasicSprite>();
        LuaArgument.Check(sprite is not null, "SetProgress: gameobject must have WKSprite Component");
        float ratio = LuaNativeApi.ToFloat(L, 2) / LuaNativeApi.ToFloat(L, 3);
        sprite.Type = ImageType.Filled;
        sprite.FillDirection = LuaNativeApi.lua_gettop(L) == 4 ? (FillMethod)LuaNativeApi.lua_tointeger(L, 4) : 0;
        sprite.FillAmount = ratio;
        target.SetActive(ratio > 0f);
        return 0;
    }

    private static EUITweenPosition? Scroll(RectTransform content, RectTransform viewport, int axis, float fraction, float speed)
    {
        float extent = content.Rect.Size[axis] - viewport.Rect.Size[axis];
        Vector3 end = new(content.AnchoredPosition, 0f);
        float duration = MathF.Abs(fraction * extent - end[axis]) / speed;
        if (extent <= 0f || !(duration >= ShortestScroll) || float.IsInfinity(duration))
            return null;
        end[axis] = fraction * extent;
        return EUITweenPosition.Begin(content.GameObject, duration, end);
    }
}
