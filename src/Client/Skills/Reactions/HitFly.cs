namespace Client.Skills.Reactions;

/// <summary>Throws its object back in a short hop, while its shadow stays on the ground.</summary>
[ForScripts]
public sealed class HitFly : ScriptComponent
{
    /// <summary>Of the shadow above the ground.</summary>
    private const float ShadowHeight = 0.1f;

    private Vector3 _start, _end; // within the parent
    private float _duration, _height, _elapsed;
    private Transform? _shadow;

    public override void OnCreate() => Enabled = false;

    /// <param name="duration">Seconds of the hop.</param>
    /// <param name="backSpeed">Units a second, against the z axis of the parent.</param>
    /// <param name="height">Of its top; 0 only slides the object.</param>
    /// <param name="backTime">Seconds of that speed, which give the length of the way.</param>
    public void Init(float duration, float backSpeed, float height, float backTime)
    {
        (_duration, _height, _elapsed) = (duration, height, 0f);
        float ground = Enabled ? _end.Y : Transform.LocalPosition.Y; // a hop may begin while another one lasts
        _start = Transform.LocalPosition;
        _end = _start with { Y = ground } - Axis.Forward * (backSpeed * backTime);
        _shadow = Transform.Find("entity_shadow_panel_gmo");
        Enabled = true;
    }

    public override void OnFrame()
    {
        _elapsed += Clock.FrameTime;
        Enabled = _elapsed < _duration;
        float progress = Enabled ? _elapsed / _duration : 1f, lift = MathF.Max(_height, 0f) * Rise(progress);
        Transform.LocalPosition = Vector3.Lerp(_start, _end, progress) + Axis.Up * lift;
        if (_height <= 0f || !_shadow.Exists())
            return;
        _shadow.LocalPosition = Enabled ? _shadow.LocalPosition with { Y = ShadowHeight + _end.Y - Transform.LocalPosition.Y } : new(0f, ShadowHeight, 0f);
        _shadow.LocalScale = Vector3.One;
    }

    /// <summary>The share of the height at a share of the time: fast up, then slower, and down the same way as things fall.</summary>
    private static float Rise(float progress)
    {
        if (progress < 0.5f)
            return MathF.Sqrt(2f * progress);
        float fall = (progress - 0.5f) * 2f;
        return 1f - fall * fall;
    }
}
