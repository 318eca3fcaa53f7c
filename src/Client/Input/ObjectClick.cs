using Client.Lua;
using Engine.UI.Events;

namespace Client.Input;

/// <summary>Tells a script when its object is pressed and let go, unless the interface lies over it.</summary>
[ForScripts]
public sealed class ObjectClick : ScriptComponent
{
    // What the script is told.
    private const int Pressed = 1;
    private const int Released = 2;

    private LuaFunctionRef? _callback;

    /// <summary>Keeps the function that hears of it; it gets 1 for a press and 2 for the end of one.</summary>
    public void RegClickCallBack(LuaFunctionRef? callback) => this.Hold(ref _callback, callback);

    public override void OnMouseDown() => Tell(Pressed);

    public override void OnMouseUp() => Tell(Released);

    /// <param name="pointer">-1 for the mouse, else the number of the finger.</param>
    public bool IsPointerOverUIObject(int pointer) => EventSystem.Current?.IsPointerOverUI(pointer) == true;

    /// <param name="screenPosition">In pixels from the lower left corner.</param>
    public bool IsPointerOverUIObject(Vector2 screenPosition) => EventSystem.IsElementAt(screenPosition);

    private void Tell(int what)
    {
        bool hasFinger = TouchInput.touchCount > 0;
        Vector2 position = hasFinger ? TouchInput.GetTouch(0).Position : TouchInput.mousePosition;
        if (_callback is not null && !IsPointerOverUIObject(hasFinger ? TouchInput.GetTouch(0).FingerId : -1) && !IsPointerOverUIObject(position))
            _callback.Call(what);
    }
}
