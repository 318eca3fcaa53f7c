using Client.Lua;
using Engine.WKit.Tweens;

namespace Client.UI.Events;

/// <summary>The events under the names that scripts know, and how their functions are called.</summary>
public sealed partial class EUIMsgHandler
{
    /// <summary>The name with which a function asks for the control itself, by event.</summary>
    private static readonly Dictionary<string, string> ObjectForms = [];

    private void OnClick(GameObject control)
    {
        Send(control, "onGuideClick", "click");
        Send(control, "onClick");
        ShowTips(control);
    }

    private void OnDown(GameObject control)
    {
        Send(control, "onDown");
        Send(control, "onGuideClick", "down");
    }

    private void OnUp(GameObject control) => Send(control, "onUp");

    private void OnDownDetail(GameObject control, Vector2 movement, Vector2 position) => Send(control, "onDownDetail", movement, position);

    private void OnUpDetail(GameObject control, Vector2 movement, Vector2 position) => Send(control, "onUpDetail", movement, position);

    private void OnEnter(GameObject control) => Send(control, "onEnter");

    private void OnExit(GameObject control) => Send(control, "onExit");

    private void OnInitializePotentialDrag(GameObject control) => Send(control, "onInitializePotentialDrag");

    private void OnBeginDrag(GameObject control, Vector2 movement, Vector2 position) => Send(control, "onBeginDrag", movement, position);

    private void OnDrag(GameObject control, Vector2 movement, Vector2 position) => Send(control, "onDrag", movement, position);

    private void OnEndDrag(GameObject control, Vector2 movement, Vector2 position) => Send(control, "onEndDrag", movement, position);

    private void OnDrop(GameObject control) => Send(control, "onDrop");

    private void OnScroll(GameObject control) => Send(control, "onScroll");

    private void OnSelect(GameObject control) => Send(control, "onSelect");

    private void OnDeSelect(GameObject control) => Send(control, "onDeSelect");

    private void OnUpdateSelected(GameObject control) => Send(control, "onUpdateSelected");

    private void OnMove(GameObject control) => Send(control, "onMove");

    private void OnSubmit(GameObject control) => Send(control, "onSubmit");

    private void OnCancel(GameObject control) => Send(control, "onCancel");

    private void OnStrValueChanged(GameObject control, string text) => Send(control, "onStrValueChanged", text);

    private void OnEditEnd(GameObject control, string text) => Send(control, "onEditEnd", text);

    private void OnBoolValueChanged(GameObject control, bool isOn)
        => Send(control, "onBoolValueChanged", isOfControl: true, 1, LuaNativeApi.lua_pushboolean, isOn);

    private void OnFloatValueChanged(GameObject control, float value)
        => Send(control, "onFloatValueChanged", isOfControl: true, 1, LuaNativeApi.lua_pushnumber, (double)value);

    private void OnIntValueChanged(GameObject control, int index)
        => Send(control, "onIntValueChanged", isOfControl: true, 1, LuaNativeApi.lua_pushinteger, index);

    private void OnRectValueChanged(GameObject control, Vector2 position)
        => Send(control, "onRectValueChanged", isOfControl: true, 2, PushVector, position);

    private void OnPlayTweenFinish(WKPlayTween tweens) => Send(tweens.GameObject, "onPlayTweenFinish");

    /// <summary>Shows the tip of a control that has one, whether the panel's script listens or not.</summary>
    private void ShowTips(GameObject control)
    {
        if (_isReleased || control.GetComponent<CommonTips>() is not { tips_id: > 0 } tips || LuaStateHolder.state is not { } state)
            return;
        nint L = state.GetL();
        LuaNativeApi.GetGlobal(L, "ShowCommonTips");
        LuaNativeApi.lua_pushnumber(L, tips.tips_id);
        state.Call(1);
    }

    private void Send(GameObject control, string eventName) => Send(control, eventName, isOfControl: true, 0, push: null, 0);

    private void Send(GameObject control, string eventName, string text)
        => Send(control, eventName, isOfControl: true, 1, LuaNativeApi.PushString, text);

    private void Send(GameObject control, string eventName, Vector2 movement, Vector2 position)
        => Send(control, eventName, isOfControl: true, 4, PushPointer, (movement, position));

    /// <summary>Calls the script's function for an event, if it has one.</summary>
    /// <param name="control">What the event happened to.</param>
    /// <param name="eventName">The function's usual name.</param>
    /// <param name="isOfControl">Whether the script may ask for the control itself, or for a function of another name.</param>
    /// <param name="count">How many values the event brings.</param>
    /// <param name="push">Pushes them.</param>
    /// <param name="value">What it gets for that.</param>
    private void Send<T>(GameObject control, string eventName, bool isOfControl, int count, Action<nint, T>? push, T value)
    {
        if (_isReleased)
        {
            Unsubscribe(control); // it has outlived this panel
            return;
        }
        if (_msgTableRef == LuaRefConst.NoRef || _selfTableRef == LuaRefConst.NoRef || LuaStateHolder.state is not { } state)
            return;
        nint L = state.GetL();
        int top = LuaNativeApi.lua_gettop(L);
        LuaNativeApi.lua_checkstack(L, count + 6);
        try
        {
            LuaNativeApi.GetRef(L, _msgTableRef);
            int own = isOfControl ? PushFunction(L, control, eventName) : PushNamedFunction(L, control, eventName);
            if (own == 0)
                return;
            push?.Invoke(L, value);
            state.Call(own + count);
        }
        catch (LuaException error) // the table computes its fields, and failed to
        {
            Engine.Log.Error(error.Message, this);
        }
        finally
        {
            LuaNativeApi.lua_settop(L, top);
        }
    }

    /// <summary>Pushes the function for an event of a control, with its first arguments.</summary>
    /// <returns>How many arguments those are; 0 when there is no function.</returns>
    private int PushFunction(nint L, GameObject control, string eventName)
    {
        if (_luaEventHandlers.TryGetValue(control, out Dictionary<string, string>? names) && names.TryGetValue(eventName, out string? name))
            return PushField(L, name) ? 1 : 0;
        if (!ObjectForms.TryGetValue(eventName, out string? objectForm))
            ObjectForms.Add(eventName, objectForm = eventName + "Obj");
        if (!PushField(L, objectForm))
            return PushNamedFunction(L, control, eventName);
        LuaHelper.PushObject(L, control);
        return 2;
    }

    private int PushNamedFunction(nint L, GameObject control, string name)
    {
        if (!PushField(L, name))
            return 0;
        LuaNativeApi.PushString(L, control.Name);
        return 2;
    }

    /// <summary>Pushes a function of the table on top of the stack, and the table that it gets first.</summary>
    private bool PushField(nint L, string name)
    {
        LuaNativeApi.lua_getfield(L, -1, name);
        if (LuaNativeApi.IsNil(L, -1))
        {
            LuaNativeApi.Pop(L, 1);
            return false;
        }
        LuaNativeApi.GetRef(L, _selfTableRef);
        return true;
    }

    private static void PushPointer(nint L, (Vector2 Movement, Vector2 Position) pointer)
    {
        PushVector(L, pointer.Movement);
        PushVector(L, pointer.Position);
    }

    private static void PushVector(nint L, Vector2 vector)
    {
        LuaNativeApi.lua_pushnumber(L, vector.X);
        LuaNativeApi.lua_pushnumber(L, vector.Y);
    }
}
