namespace Engine.WKit.Controls;

/// <summary>Brings its object to a place within its parent, fast at first and gently at the end, and then switches itself off.</summary>
[ForScripts]
public sealed class WKSpringPosition : ScriptComponent
{
    /// <summary>Nobody sees a difference smaller than this.</summary>
    private const float Near = 0.1f;

    public Vector3 Target;

    /// <summary>The rate of exponential decay: the way that is left shrinks to 1/e in 1 / strength seconds.</summary>
    public float Strength = 10f;

    public static WKSpringPosition Begin(GameObject target, Vector3 position, float strength)
    {
        WKSpringPosition spring = target.GetOrAddComponent<WKSpringPosition>();
        (spring.Target, spring.Strength, spring.Enabled) = (position, strength, true);
        return spring;
    }

    public override void OnFrame()
    {
        Transform.LocalPosition += Step(Target - Transform.LocalPosition, Strength, out bool isThere);
        Enabled = !isThere;
    }

    /// <summary>The part of a way that is gone in this frame.</summary>
    internal static Vector3 Step(Vector3 displacement, float strength, out bool isThere)
    {
        float share = 1f - MathF.Exp(-MathF.Max(strength, 0.01f) * Clock.UnscaledFrameTime);
        isThere = (displacement * (1f - share)).Length() < Near;
        return isThere ? displacement : displacement * share;
    }
}
