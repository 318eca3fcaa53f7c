using Client.Cameras.Previews;
using Engine.Device;
using Engine.Rendering.Views;

namespace Tools.Stages;

/// <summary>How a stage is seen at first. Narrow windows show as much from side to side as others do.</summary>
public sealed class StageView : ScriptComponent
{
    /// <summary>In degrees, like <see cref="pitch"/>; for a camera that follows somebody.</summary>
    public float yaw;

    public float pitch = 14f;

    /// <summary>Metres.</summary>
    public float distance = 6f;

    /// <summary>Width by height: narrower windows show more above and below instead of less at the sides.</summary>
    public float shape = 4f / 3f;

    /// <summary>How many times as far away a camera stands, so that a narrow window shows as much from side to side.</summary>
    /// <param name="shape">Width by height of a window that isn't narrow.</param>
    public static float Further(float shape = 4f / 3f) => MathF.Max(1f, shape * Screen.Height / Screen.Width);

    public override void OnStart() => CallLater(Look, 0f); // a camera that follows opens its eye with the next frame

    private void Look()
    {
        float further = Further(shape);
        if (GetComponent<PlayerCamController>()?.cameraController is { } view)
        {
            view.maxFollowDistance = MathF.Max(view.maxFollowDistance, distance * further);
            view.defaultFollowDistance = distance * further;
            (view.targetYaw, view.targetPitch) = (yaw, pitch);
            view.ForcePosition();
        }
        else if (GetComponent<Camera>() is { } camera)
            camera.FieldOfView = 2f * MathF.Atan(MathF.Tan(camera.FieldOfView / 2f * Scalar.DegreesToRadians) * further) * Scalar.RadiansToDegrees;
    }
}
