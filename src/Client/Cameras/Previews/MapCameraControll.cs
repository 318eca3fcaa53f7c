using Client.Input;

namespace Client.Cameras.Previews;

/// <summary>Turns by one step of the mouse each time its button goes down.</summary>
public sealed class MapCameraControll : ScriptComponent
{
    private float _pitch;

    public RotationAxes axes;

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
        if (axes != RotationAxes.Vertical)
            Transform.Rotate(new(0f, TouchInput.GetAxisRaw("Mouse X") * sensitivityX, 0f));
        if (axes == RotationAxes.Horizontal)
            return;
        _pitch = Math.Clamp(_pitch + TouchInput.GetAxisRaw("Mouse Y") * sensitivityY, minimumY, maximumY);
        Transform.LocalEulerAngles = new(-_pitch, Transform.LocalEulerAngles.Y, 0f);
    }
}
