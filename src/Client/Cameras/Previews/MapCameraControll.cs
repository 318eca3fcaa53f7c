using Client.Input;

namespace Client.Cameras.Previews;

/// <summary>Turns by one step of the mouse each time its button goes down.</summary>
public sealed class MapCameraControll : ScriptComponent
{
    private const int HorizontalOnly = 1, VerticalOnly = 2;

    private float _pitch;

    /// <summary>0 both ways, 1 to the sides only, 2 up and down only.</summary>
    public int axes;

    /// <summary>Degrees for each unit of the mouse.</summary>
    public float sensitivityX = 15f;

    /// <inheritdoc cref="sensitivityX"/>
    public float sensitivityY = 15f;

    /// <summary>The steepest way down, in degrees.</summary>
    public float minimumY = -60f;

    /// <summary>The steepest way up, in degrees.</summary>
    public float maximumY = 60f;

    public override void OnFrame()
    {
        if (!TouchInput.GetMouseButtonDown(0))
            return;
        if (axes != VerticalOnly)
            Transform.Rotate(new(0f, TouchInput.GetAxisRaw("Mouse X") * sensitivityX, 0f));
        if (axes == HorizontalOnly)
            return;
        _pitch = Math.Clamp(_pitch + TouchInput.GetAxisRaw("Mouse Y") * sensitivityY, minimumY, maximumY);
        Transform.LocalEulerAngles = new(-_pitch, Transform.LocalEulerAngles.Y, 0f);
    }
}
