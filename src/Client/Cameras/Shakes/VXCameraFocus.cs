using Engine.Rendering.Views;
using Engine.WKit.Tweens;

namespace Client.Cameras.Shakes;

/// <summary>Zooms a camera in or out for some time by its field of view.</summary>
[ForScripts]
public sealed class VXCameraFocus : WKTween<float>
{
    /// <summary>What a camera sees that isn't there, in degrees.</summary>
    private const float UsualFieldOfView = 60f;

    public VXCameraFocus() => from = UsualFieldOfView;

    /// <summary>The camera whose field of view changes.</summary>
    public Camera? target;

    /// <summary>While this is on, another start changes nothing.</summary>
    public bool isFocusing;

    public override float value
    {
        get => target.Exists() ? target.FieldOfView : UsualFieldOfView;
        set => target.IfExists()?.FieldOfView = value;
    }

    /// <summary>Starts from one field of view to another; without duration the second one is there at once, and stays.</summary>
    public static VXCameraFocus? Begin(Camera camera, float duration, float from, float to)
    {
        VXCameraFocus? tween = Begin<VXCameraFocus>(camera.GameObject, duration);
        if (tween is null or { isFocusing: true })
            return tween;
        (tween.target, tween.from, tween.to, tween.isFocusing) = (camera, from, to, duration > 0f);
        tween.AddFinished(tween.OnTweenFinish);
        tween.SkipEmptyRun();
        return tween;
    }

    public void OnTweenFinish()
    {
        ResetToBeginning();
        isFocusing = false;
    }

    public override void OnUpdate(float factor, bool isFinished) => value = from * (1f - factor) + to * factor;
}
