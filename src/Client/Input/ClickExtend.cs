using Client.Lua;
using Engine.Input;
using Engine.Rendering.Views;

namespace Client.Input;

/// <summary>Tells the scripts of each press, as a point in front of the interface's camera: for touch effects.</summary>
[ForScripts]
public sealed class ClickExtend : ScriptComponent
{
    private Camera? _camera;

    public void SetCamera(Camera? camera) => _camera = camera;

    public override void OnFrame()
    {
        bool isPress = TouchInput.GetMouseButtonDown(0)
            || (TouchInput.touchCount > 0 && TouchInput.GetTouch(0).Phase == TouchPhase.Began);
        if (!isPress || !_camera.Exists())
            return;
        Vector2 position = TouchInput.touchCount > 0 ? TouchInput.GetTouch(0).Position : TouchInput.mousePosition;
        ScriptFunction.Call("_GlobleOnTouch", _camera.ScreenToWorldPoint(new(position, 0f)));
    }
}
