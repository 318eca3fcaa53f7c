using Client.Core;
using Engine.Rendering.Textures;
using Engine.UI.Controls;
using Engine.UI.Elements;

namespace Client.Input;

/// <summary>Knows the controls on the screen of a scene.</summary>
public sealed class InputManager : ScriptComponent
{
    /// <summary>The button that the player has to press in time in some cutscenes.</summary>
    private const int QuickButton = 4;

    public TouchPad? TouchPad;

    public TouchJoystick? Joystick;
    public Button[] Buttons = [];

    /// <summary>How the quick button looks usually, and while it is to be pressed.</summary>
    public Sprite[] QTESprites = [];

    /// <summary>What shows that the quick button is to be pressed, as a template for whoever runs such a scene.</summary>
    public GameObject? QTEEffect;

    /// <summary>The one of the newest scene.</summary>
    public static InputManager? Instance => Singleton<InputManager>.Current;

    public override void OnCreate() => Singleton<InputManager>.Current = this;

    public void SetQTESprite(bool on)
    {
        Button button = Buttons[QuickButton];
        Sprite sprite = QTESprites[on ? 1 : 0];
        button.GetComponent<Image>()?.Sprite = sprite;
        button.Sprites.Pressed = sprite;
    }

    // Files of scenes can bind the events of their controls to these; whoever steers listens to the controls themselves.
    public void OnJoyMove(Vector2 axis) { }

    public void OnJoyMoveSpeed(Vector2 speed) { }

    public void OnJoyMoveEnd() { }

    public void OnPressedValue(float value) { }

    public void OnLongPressedValue(float value) { }

    public void OnLongPressedOver(float value) { }

    public void OnUp() { }
}
