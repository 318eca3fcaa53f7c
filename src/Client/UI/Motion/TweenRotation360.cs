using Engine.WKit.Tweens;

namespace Client.UI.Motion;

/// <summary>Turns an object through all the angles between, so that it can go right round.</summary>
[ForScripts]
public sealed class TweenRotation360 : WKTweenRotation
{
    public override void OnUpdate(float factor, bool isFinished) => value = Rotations.FromEuler(VectorMath.Slerp(from, to, factor));
}
