/*
 * Subscribes once, on creation, to the pointer events of its object and to whichever toolkit
 * components it finds there, and turns each signal into a named event with its values. Send passes
 * these to the panel that the object's GUITouch names at that moment. Components added to the
 * object later are not heard.
 */
using Client.Lua;
using Client.UI.Toolkit;
using Engine.WKit.Controls;
using Engine.WKit.Events;
using Engine.WKit.Tweens;

namespace Client.UI.Events;

/// <summary>Tells a toolkit panel what happens to one of its controls: pointers and keys, new values, and the ends of motions.</summary>
public sealed class GUIKeyInputDeliver : ScriptComponent
{
    public override void OnCreate()
    {
        ListenToPointer(GameObject.GetOrAddComponent<WKListener>());
        if (GetComponent<WKInput>() is { } input)
        {
            // Submitting passes the input component itself, while a text change passes the current
            // text.
            input.Submitted.AddListener(() => Send("onSubmit", input));
            input.Changed.AddListener(() => Send("onTextChange", input.Value));
        }
        if (GetComponent<WKToggle>() is { } toggle)
            toggle.Changed.AddListener(() => Send("onToggle", toggle.Value));
        if (GetComponent<UIToggleEx>() is { } other)
            other.Changed.AddListener(() => Send("onToggle", other.Value));
        if (GetComponent<WKProgressBar>() is { } bar)
            bar.Changed.AddListener(() => Send("onScroll", bar.Value));
        if (GetComponent<WKPopupList>() is { } list)
            list.Changed.AddListener(() => Send("onSelect", list.Value, list.Index));
        // This handler is assigned and not added, so it takes the place of one set earlier.
        GetComponent<WKSpringPanel>()?.FinishedWith = (id, position) => Send("onSpringFinish", GameObject, id, position);
        // An object may carry several tweens; the identity sent along tells the script which one
        // ended.
        foreach (WKTweener tween in GameObject.GetComponents<WKTweener>())
            tween.AddFinished(() => Send("onTweenerFinish", tween.identity));
        GetComponent<WKPlayTween>()?.Finished.AddListener(() => Send("onPlayTweenFinish"));
    }

    private void ListenToPointer(WKListener pointer)
    {
        pointer.Click += _ => Send("onClick");
        pointer.DoubleClick += _ => Send("onDoubleClick");
        pointer.Press += (_, isPressed) => Send("onPress", isPressed);
        pointer.LongPress += (_, isPressed) => Send("onLongPress", isPressed);
        pointer.Key += (_, key) => Send("onKey", (int)key);
        pointer.DragStart += _ => Send("onDragStart");
        pointer.Drag += (_, movement) => Send("onDrag", movement.X, movement.Y);
        pointer.DragOver += (_, dragged) => Send("onDragOver", dragged);
        pointer.DragOut += (_, dragged) => Send("onDragOut", dragged);
        pointer.DragEnd += _ => Send("onDragEnd");
    }

    /// <summary>
    /// Looking up the panel at each event lets a control change panels without new subscriptions.
    /// With no GUITouch or no panel, the event is dropped.
    /// </summary>
    private void Send(string eventName, params ReadOnlySpan<ScriptValue> values)
        => GetComponent<GUITouch>()?.msgHandler?.Send(GameObject, eventName, values);
}
