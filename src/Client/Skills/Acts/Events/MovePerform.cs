using Client.Skills.Units;

namespace Client.Skills.Acts.Events;

/// <summary>Throws the performer backwards, up to a peak and down to the height 0, where he also is when the act ends earlier.</summary>
/// <remarks>Struck again before the fall was over, he rises a little above the peak before.</remarks>
public sealed class MovePerform(MovePerformData data, SkillPreviewActorBuilder owner) : SkillPerformEvent(data, owner)
{
    private Vector3 _start, _end;
    private float _flyTime, _moveTime; // seconds since the throw
    private float _peak;
    private bool _isInAir;

    private float FlyDuration => data.ValueH + data.ValueI;

    protected override void OnTrigger()
    {
        IsShowing = data.Distance != 0f || data.Range != 0f;
        if (!IsShowing)
            return;
        _isInAir = data.Distance > 0f && Owner.ReturnToAir() && _isInAir;
        _start = Owner.GetWorldPosition();
        _end = (_start - Owner.GetForward() * data.Range) with { Y = 0f };
        _peak = MathF.Min(_isInAir ? _peak + data.ValueG : _start.Y + data.Distance, data.ValueK);
        _flyTime = _moveTime = 0f;
    }

    protected override void Continue()
    {
        if (_moveTime < data.ValueJ)
        {
            _moveTime = MathF.Min(_moveTime + Clock.FrameTime, data.ValueJ);
            MoveBack();
        }
        if (_flyTime < FlyDuration)
        {
            _flyTime = MathF.Min(_flyTime + Clock.FrameTime, FlyDuration);
            Fly();
        }
    }

    protected override void End()
    {
        if (_isInAir && Owner.GetModelObject().Exists())
            Owner.Land(_end.Y);
    }

    private void MoveBack()
    {
        if (data.Range <= 0f)
            return;
        Vector3 position = Vector3.Lerp(_start, _end, _moveTime / data.ValueJ);
        Owner.SetWorldPosition(position with { Y = Owner.GetWorldPosition().Y });
    }

    private void Fly()
    {
        if (data.Distance <= 0f)
            return;
        _isInAir = _flyTime < FlyDuration || data.ValueI <= 0f;
        float height = _flyTime <= data.ValueH
            ? _start.Y + Rise(_flyTime, data.ValueH, data.ValueL, _peak - _start.Y)
            : _end.Y + Rise(FlyDuration - _flyTime, data.ValueI, data.ValueM, _peak - _end.Y);
        Owner.SetWorldPosition(Owner.GetWorldPosition() with { Y = height });
    }

    /// <summary>The height after some time on the way up; the way down is the same backwards.</summary>
    /// <param name="time">Seconds from the ground.</param>
    /// <param name="duration">Seconds to the peak.</param>
    /// <param name="curveTime">Seconds that the curve was drawn for.</param>
    /// <param name="height">Of the peak.</param>
    private static float Rise(float time, float duration, float curveTime, float height)
    {
        float fraction = duration > 0f ? Scalar.Clamp01(time / duration) : 1f;
        return MathF.Min(fraction * (2f - fraction) * height * (curveTime > 0f ? duration / curveTime : 1f), height);
    }
}
