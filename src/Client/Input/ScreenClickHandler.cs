using Client.Core;
using Client.Lua;
using Engine.Collisions;
using Engine.Device;
using Engine.Input;
using Engine.Rendering.Views;
using Engine.UI.Events;

namespace Client.Input;

/// <summary>Tells the scripts where the player taps: on the screen, on the ground, on somebody; and which keys are pressed.</summary>
public sealed class ScreenClickHandler
{
    /// <summary>Metres behind what is in front in which a character still gets the tap.</summary>
    private const float CharacterReach = 5f;

    /// <summary>Seconds between the two taps of a double tap.</summary>
    private const float DoubleTapTime = 0.35f;

    /// <summary>The keys that scripts hear of, the most important first, with the numbers they know them by.</summary>
    private static readonly (KeyCode Key, int Code)[] Keys =
    [
        (KeyCode.P, 113), (KeyCode.O, 112), (KeyCode.I, 111), (KeyCode.U, 110), (KeyCode.Semicolon, 109), (KeyCode.L, 108),
        (KeyCode.K, 107), (KeyCode.J, 106), (KeyCode.H, 104), (KeyCode.Space, 218), (KeyCode.Escape, 200),
    ];

    private const int KeypadDivideCode = 100;

    private readonly TouchClickTracker _finger = new();
    private float _lastGroundClickTime = -DoubleTapTime;
    private bool _isOverUI;
    private bool _hadSeveralFingers;

    /// <summary>Raised while one finger is dragged over the scene, with its way in pixels since the last frame.</summary>
    public event Action<Vector2>? Dragged;

    public void Tick()
    {
        int count = TouchInput.touchCount;
        _hadSeveralFingers = count > 1 || (count == 1 && _hadSeveralFingers);
        if (count > 0)
            FollowFinger(TouchInput.GetTouch(0));
        ReportKeys();
    }

    private void FollowFinger(in Touch touch)
    {
        _finger.Follow(touch);
        if (touch.Phase == TouchPhase.Began)
        {
            _isOverUI = EventSystem.Current?.IsPointerOverUI(touch.FingerId) == true;
            if (!_isOverUI)
                ScriptFunction.Call("OnClickScreen", touch.Position);
        }
        if (_finger.IsTap && !_isOverUI && !_hadSeveralFingers)
            Pick(touch.Position);
        else if (_finger.HasMoved && !_isOverUI && !_hadSeveralFingers)
            Dragged?.Invoke(touch.Position - _finger.Previous.Position);
    }

    private void Pick(Vector2 position)
    {
        if (Camera.Main is not { } camera || EventSystem.IsElementAt(position)) // a panel may have come since the press
            return;
        Ray ray = camera.ScreenPointToRay(new(position, 0f));
        if (!Physics.RayCast(ray, out RayHit hit))
            return;
        bool isCharacter = Physics.RayCast(ray, out RayHit character, hit.Distance + CharacterReach, Layers.Mask("NPC"));
        if (!isCharacter && hit.Collider?.GameObject.Layer is GameLayers.Terrain or GameLayers.Building)
        {
            ScriptFunction.Call(Clock.Time - _lastGroundClickTime < DoubleTapTime ? "OnDblClkGround" : "OnClickGround", hit.Point);
            _lastGroundClickTime = Clock.Time;
            return;
        }
        (isCharacter ? character : hit).Collider?.GameObject.GetComponentInParent<IClickable>()?.OnClick();
    }

    private static void ReportKeys()
    {
        if (TouchInput.GetKey(KeyCode.PageUp) || TouchInput.GetKey(KeyCode.PageDown) || UserInput.IsTyping)
            return;
        if (TouchInput.GetKeyDown(KeyCode.KeypadDivide))
        {
            ScriptFunction.Call("OnKeyboard", KeypadDivideCode);
            return;
        }
        if (DeviceInfo.IsMobile)
            return;
        foreach ((KeyCode key, int code) in Keys)
        {
            bool happened = key is KeyCode.Space or KeyCode.Escape ? TouchInput.GetKeyDown(key) : TouchInput.GetKeyUp(key);
            if (!happened)
                continue;
            ScriptFunction.Call("OnKeyboard", code);
            return;
        }
    }
}
