using Client.Lua;
using Client.UI.Events;
using Client.UI.Motion;
using Engine.UI;
using Engine.UI.Controls;
using Engine.UI.Elements;
using Engine.UI.Fonts;
using Engine.WKit.Widgets;

namespace Client.Script;

/// <summary>Lists, drags, progress bars and fonts of panels.</summary>
public static partial class GameUtil
{
    /// <summary>Scrolls that would take less than these seconds are left out.</summary>
    private const float ShortestScroll = 0.1f;

    /// <summary>Replaces the texts that one can choose from.</summary>
    [ScriptFunction]
    public static void SetDropdownOptions([ArgumentError(ArgumentErrorAttribute.Traceback)] Dropdown target, LuaTable options)
    {
        List<string> texts = [];
        options.ForEach(L => texts.Add(LuaNativeApi.ToString(L, -1) ?? throw new LuaException(
            $"Lua traceback: SetDropdownOptions: param 2 must hold texts, got {LuaNativeApi.TypeNameAt(L, -1)}")));
        target.ClearOptions();
        target.AddOptions(texts);
    }

    /// <summary>Has a function called with the place of a list, from 0 to 1 on each axis, whenever that changes.</summary>
    [ScriptFunction]
    public static void OnScrolling(
        [ArgumentError("LuaOnScrolling: first param must be userdata")] ScrollRect view,
        [ArgumentError("LuaOnScrolling: second param must be function")] LuaFunctionRef scrolled)
    {
        LuaFunctionRef? function = null;
        view.Hold(ref function, scrolled);
        view.OnValueChanged.AddListener(fractions => function?.Call(fractions));
    }

    /// <summary>Sets the functions of an element that can be dragged: for the beginning, the way and the end. Nil leaves one as it is.</summary>
    [ScriptFunction]
    public static void AddDragListener(
        [ArgumentError("LuaOnDragEnd: first param must be userdata")] Dragable target,
        [ArgumentError("LuaOnDragEnd: second param must be function")] LuaFunctionRef? begun = null,
        [ArgumentError("LuaOnDragEnd: third param must be function")] LuaFunctionRef? moved = null,
        [ArgumentError("LuaOnDragEnd: fourth param must be function")] LuaFunctionRef? ended = null)
    {
        target.onBeginDragInLua = begun ?? target.onBeginDragInLua;
        target.onDragingInLua = moved ?? target.onDragingInLua;
        target.onDragEndInLua = ended ?? target.onDragEndInLua;
    }

    /// <summary>Sets the function that runs when a drag of an object ends.</summary>
    [ScriptFunction]
    public static void AddCustomDragEndEvent(
        [ArgumentError("AddCustomDragEndEvent: first param must be userdata")] CustomDragEventHandler target,
        [ArgumentError("AddCustomDragEndEvent: second param must be function")] LuaFunctionRef ended)
        => target.CallAtEnd(ended);

    /// <summary>Scrolls a list to a fraction of its way with a speed in units a second, then calls a function if one follows. What is no list stays as it is.</summary>
    [ScriptFunction]
    public static void ScrollRectScrollTo(
        nint L, [ArgumentError("ScrollRectScrollTo: param 1 must be userdata")] EngineObject? target, float fraction, float speed)
    {
        ScrollRect? view = target as ScrollRect ?? (target as GameObject)?.GetComponent<ScrollRect>();
        if (view is null || !view.Content.Exists() || !view.Viewport.Exists())
            return;
        EUITweenPosition? tween = view.Horizontal || view.Vertical
            ? Scroll(view.Content, view.Viewport, axis: view.Horizontal ? 0 : 1, fraction, speed)
            : null;
        if (LuaFunctionRef.FromArgument(L, 4) is not { } ended)
            return;
        if (tween is null)
            ended.CallOnce();
        else
            tween.SetFinished(() => ended.CallOnce()); // later scrolls of the list are none of the function's business
    }

    /// <summary>Shows a value of a maximum as the filled part of a toolkit sprite; nothing of it hides the object.</summary>
    [ScriptFunction]
    public static void SetProgress(GameObject target, float value, float maximum, int direction = 0)
    {
        WKBasicSprite sprite = Need<WKBasicSprite>(target, nameof(SetProgress), "gameobject", "WKSprite");
        float ratio = value / maximum;
        sprite.Type = ImageType.Filled;
        sprite.FillDirection = (FillMethod)direction;
        sprite.FillAmount = ratio;
        target.SetActive(ratio > 0f);
    }

    /// <summary>Has a font draw the characters of a text in a size and style, so that they are there when they are needed.</summary>
    [ScriptFunction(IsLenient = true)]
    public static void FontRequestCharactersInTexture(Font font, string? text, int size, int style)
        => font.RequestCharacters(text ?? "", size, (FontStyle)style);

    private static EUITweenPosition? Scroll(RectTransform content, RectTransform viewport, int axis, float fraction, float speed)
    {
        float extent = content.Rect.Size[axis] - viewport.Rect.Size[axis];
        float target = axis == 0 ? -fraction * extent : fraction * extent; // what comes later comes from the right, or from below
        Vector3 end = new(content.AnchoredPosition, 0f);
        float duration = MathF.Abs(target - end[axis]) / speed;
        if (extent <= 0f || !(duration >= ShortestScroll) || float.IsInfinity(duration))
            return null;
        end[axis] = target;
        return EUITweenPosition.Begin(content.GameObject, duration, end);
    }
}
