namespace Client.Actors.Motors;

/// <summary>Shakes the body of an actor: it swells and circles for a moment. What hangs on its child "hud" keeps still.</summary>
public sealed class RoleShaker : ScriptComponent
{
    private float _duration = 0.3f, _swelling = 0.01f, _radius = 0.05f, _turns = 3f, _elapsed;
    private Vector3 _scale, _position, _hudOffset;
    private Transform? _hud;
    private float _parentScale = 1f;

    public override void OnCreate()
    {
        if (Transform.Parent is null)
        {
            Log.Error("必须要有父物体");
            this.Destroy();
            return;
        }
        _hud = Transform.Find("hud");
        Rest();
        if (_hud is null)
            Log.Error("没有hud挂点," + Name);
        else
            Enabled = false;
    }

    /// <param name="duration">In seconds.</param>
    /// <param name="swelling">How much larger the body is at first: 0.01 is a hundredth.</param>
    /// <param name="radius">Of the circles at first.</param>
    /// <param name="turns">How many circles.</param>
    public void Play(float duration, float swelling, float radius, float turns)
    {
        if (!Enabled)
            Rest();
        (_duration, _swelling, _radius, _turns, _elapsed) = (duration, swelling, radius, turns, 0f);
        Enabled = true;
    }

    public override void OnFrame()
    {
        if (Transform.Parent is not { } parent)
            return;
        if (_elapsed >= _duration)
        {
            (Transform.LocalScale, Transform.LocalPosition) = (_scale, _position);
            HoldHud(parent);
            Enabled = false;
            return;
        }
        float share = _elapsed / _duration, angle = 2f * MathF.PI * share * _turns;
        Transform.LocalScale = _scale * (1f + _swelling / 2f * (1f + MathF.Cos(share * MathF.PI / 2f)));
        Vector3 offset = new Vector3(MathF.Cos(angle), 0f, MathF.Sin(angle)) * (_radius * (1f - share));
        Transform.LocalPosition = _position + parent.InverseTransformPoint(offset) - parent.InverseTransformPoint(Vector3.Zero);
        HoldHud(parent);
        _elapsed += Clock.FrameTime;
    }

    /// <summary>Takes the body as it stands for how it shall stand after the shake.</summary>
    private void Rest()
    {
        (_scale, _position) = (Transform.LocalScale, Transform.LocalPosition);
        if (!_hud.Exists() || Transform.Parent is not { } parent)
            return;
        _hudOffset = _hud.Position - parent.Position;
        _parentScale = parent.LossyScale.Y;
    }

    private void HoldHud(Transform parent)
    {
        if (_hud.Exists() && _parentScale != 0f)
            _hud.Position = parent.Position + _hudOffset * (parent.LossyScale.Y / _parentScale);
    }
}
