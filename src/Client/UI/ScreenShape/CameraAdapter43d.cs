using Engine.Device;

namespace Client.UI.ScreenShape;

/// <summary>Moves a camera back on screens that are narrower than the one its view is made for.</summary>
public sealed class CameraAdapter43d : ScriptComponent
{
    /// <summary>Whether to stop after the first frame, so that the camera can be moved by others.</summary>
    public bool doOnce = true;

    public float baseWidth = 1920f;
    public float baseHeight = 1080f;

    private float _baseZ;

    public override void OnStart()
    {
        _baseZ = Transform.Position.Z;
        Adjust();
    }

    public override void OnFrame()
    {
        Adjust();
        if (doOnce)
            Enabled = false;
    }

    private void Adjust()
    {
        float aspect = (float)Screen.Width / Screen.Height, missing = baseWidth / baseHeight - aspect;
        Transform.Position = Transform.Position with { Z = _baseZ - MathF.Max(missing, 0f) * MathF.Abs(_baseZ) / aspect };
    }
}
