using Client.Worlds.Ground;
using Engine.Animation;

namespace Client.Skills.Reactions;

/// <summary>Plays the death of an actor, while its body slides to a place and comes to rest there.</summary>
public sealed class DieFlyEffect : ScriptComponent
{
    private const float ArrivalDistance = 0.05f;

    /// <summary>Of the body above the ground.</summary>
    private const float LyingHeight = 0.1f;

    /// <summary>The length of the last way.</summary>
    public float MaxDistance = 4f;
    public float MaxHeight = 10f;

    /// <summary>Units a second at the start.</summary>
    public float MoveSpeed = 10f;

    private Vector3 _destination;
    private float _speed, _deceleration;

    public override void OnCreate() => Enabled = false;

    /// <summary>Does nothing for a body that has no such animation.</summary>
    public void Play(Vector3 destination, string clipName)
    {
        if (!Animate(clipName))
            return;
        MaxDistance = (destination - Transform.Position).Flat().Length();
        _destination = destination with { Y = GroundProbe.GetNavMeshHeight(destination) + LyingHeight };
        _speed = MoveSpeed;
        _deceleration = MaxDistance > 0f ? MoveSpeed * MoveSpeed / (2f * MaxDistance) : 0f;
        Enabled = true;
    }

    public void Stop() => Enabled = false;

    public void SetEffectData(float moveSpeed, float maxDistance, float maxHeight)
        => (MoveSpeed, MaxDistance, MaxHeight) = (moveSpeed, maxDistance, maxHeight);

    public override void OnFrame()
    {
        Vector3 offset = (_destination - Transform.Position).Flat();
        float left = offset.Length();
        if (_speed <= 0f)
            Stop();
        else if (left < ArrivalDistance)
        {
            Transform.Position = _destination;
            Stop();
        }
        else
        {
            Transform.Position += offset * MathF.Min(_speed * Clock.FrameTime / left, 1f);
            _speed -= _deceleration * Clock.FrameTime;
        }
    }

    /// <summary>Plays a clip, whichever component of the model knows it.</summary>
    private bool Animate(string clipName)
    {
        if (GetComponentInChildren<ClipPlayer>() is not { } player || player.GetState(clipName) is not { } state)
            return GetComponentInChildren<AnimationController>()?.Play(clipName, blend: -1f, start: 0f, ended: null) == true;
        state.Layer = 1;
        return player.PlayAlone(clipName);
    }
}
