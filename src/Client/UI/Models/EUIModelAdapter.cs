using System.Collections;
using Engine.Device;
using Engine.Input;
using Engine.Rendering.Textures;
using Engine.UI.Events;

namespace Client.UI.Models;

/// <summary>Tells views how to frame the character on its object, and lets the mouse turn it where it stands in a scene.</summary>
[ForScripts]
public sealed partial class EUIModelAdapter : ScriptComponent
{
    /// <summary>Whether a drag of the mouse turns the character.</summary>
    public bool CanRotation = true;

    /// <summary>The framing that whoever makes the character looks at.</summary>
    public string selected = "default";

    public Config[] prefabs = [];

    /// <summary>The mouse's picture over the character.</summary>
    public Texture2D? mouseTexture;

    /// <summary>Where the mouse was at the last step of a drag.</summary>
    [NotSaved]
    public Vector3 mousePos;

    private bool _hasCursor; // the mouse shows the character's picture

    /// <summary>The framing of a name; of several the last.</summary>
    public Config? GetConfig(string? name) => Array.FindLast(prefabs, config => config.name == name);

    public bool IsPointerOverUIObject(Vector2 screenPosition) => EventSystem.IsElementAt(screenPosition);

    public override void OnMouseEnter() => ShowCursor(mouseTexture);

    public override void OnMouseExit() => ShowCursor(null);

    /// <remarks>A character that is hidden under the mouse doesn't hear that it has left.</remarks>
    public override void OnDisable()
    {
        if (_hasCursor)
            ShowCursor(null);
    }

    public override void OnMouseDown()
    {
        StopAllRoutines();
        if (CanRotation)
            StartRoutine(TurnWithMouse());
    }

    private void ShowCursor(Texture2D? picture)
    {
        MouseCursor.Set(picture, default);
        _hasCursor = picture is not null;
    }

    private IEnumerator TurnWithMouse()
    {
        mousePos = new(UserInput.MousePosition, 0f);
        while (UserInput.IsButtonHeld(0))
        {
            Vector2 finger = UserInput.TouchCount > 0 ? UserInput.GetTouch(0).Position : UserInput.MousePosition;
            if (!IsPointerOverUIObject(finger))
            {
                Transform.Rotate(new Vector3(0f, mousePos.X - UserInput.MousePosition.X, 0f), Space.World);
                mousePos = new(UserInput.MousePosition, 0f);
            }
            yield return null;
        }
    }
}
