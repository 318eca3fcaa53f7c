using Engine.Animation;

namespace Client.Cameras.Shakes;

/// <summary>Shakes an object, or plays a clip on it, for some time and then puts it back.</summary>
[ForScripts]
public sealed class VXCameraShake : TimedShake
{
    private const float LargestAmount = 1f;

    private ClipPlayer? _player;
    private AnimationClip? _clip;
    private Vector3 _origin;
    private Quaternion _originRotation = Quaternion.Identity;
    private float _amount = 0.7f;
    private float _decrease = 0.01f;

    public override void OnCreate()
    {
        base.OnCreate();
        _player = camTransform!.GameObject.GetOrAddComponent<ClipPlayer>();
        _player.PlaysAutomatically = false;
    }

    public override void OnEnable()
    {
        if (camTransform.Exists())
            (_origin, _originRotation) = (camTransform.LocalPosition, camTransform.LocalRotation);
    }

    public override void OnDisable() => PutBack();

    /// <param name="delay">Seconds before it starts.</param>
    /// <param name="duration">Seconds.</param>
    /// <param name="decrease">What <paramref name="amount"/> loses in each frame.</param>
    /// <param name="amount">How far it goes.</param>
    /// <param name="clip">Moves the object instead, if there is one.</param>
    /// <param name="speed">How fast the clip plays; it also shortens the duration.</param>
    public void Play(float delay, float duration, float decrease, float amount, AnimationClip? clip, float speed)
    {
        if (IsActiveAndEnabled)
            PutBack(); // an earlier clip may have turned it
        (_delay, _decrease, _amount, _clip) = (delay, decrease, amount, clip);
        _duration = speed > 0f ? duration / speed : duration;
        if (!_player.Exists())
            return;
        if (clip.Exists())
        {
            _player.Clip = clip;
            _player.GetState(clip.Name)!.Speed = speed;
            _player.Play();
        }
        else
            _player.Stop(); // whoever has begun it
        Enabled = true;
    }

    private protected override void Shake(Transform target)
    {
        if (_amount <= 0f)
            Stop();
        if (_amount <= 0f || _clip.Exists())
            return;
        target.LocalPosition = _origin + GameRandom.InsideUnitSphere() * _amount;
        _amount = Math.Clamp(_amount - _decrease, 0f, LargestAmount);
    }

    private void PutBack()
    {
        _player.IfExists()?.Stop();
        if (!camTransform.Exists())
            return;
        camTransform.LocalPosition = _origin;
        if (_clip.Exists())
            camTransform.LocalRotation = _originRotation;
    }
}
