using Engine.Rendering.Textures;
using Engine.UI.Controls;
using Engine.UI.Elements;

namespace Client.Input;

/// <summary>Knows the controls on the screen of a scene.</summary>
public sealed class InputManager : ScriptComponent
{
    /// <summary>The button that the player has to press in time in some cutscenes.</summary>
    private const int QuickButton = 4;

    public TouchJoystick? Joystick;
    public Button[] Buttons = [];

    /// <summary>How the quick button looks usually, and while it is to be pressed.</summary>
    public Sprite[] QTESprites = [];

    /// <summary>The one of the newest scene.</summary>
    public static InputManager? Instance { get; private set; }

    public override void OnCreate() => Instance = this;

    public void SetQTESprite(bool on)
    {
        Button button = Buttons[QuickButton];
        Sprite sprite = QTESprites[on ? 1 : 0];
        button.GetComponent<Image>()?.Sprite = sprite;
        button.Sprites.Pressed = sprite;
    }
}
