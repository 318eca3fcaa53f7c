using Client.Actors.Motors;
using Engine.Tweens;

namespace Client.Skills.Drops;

/// <summary>Throws objects out around itself in short jumps. They spin, wait, and then go to whoever gets them.</summary>
[ForScripts]
public sealed class DropRewardCaster : ScriptComponent
{
    private const int Jumps = 3;

    /// <summary>Who gets them.</summary>
    public GameObject? target;

    /// <summary>The height of the jumps.</summary>
    public float jump_power = 3f;

    /// <summary>Seconds of all jumps.</summary>
    public float jump_during = 0.5f;

    /// <summary>How far they may land from here, along x and z.</summary>
    public Vector2 dropSize = new(3f, 3f);

    /// <summary>Seconds between the landing and the way to the target.</summary>
    public float hold_time = 1f;

    /// <summary>In units a frame.</summary>
    public float fly_speed = 10f;

    /// <summary>Told of each object that has arrived, which is gone after that.</summary>
    public Action<GameObject>? callback_over;

    public void Do(GameObject[]? items)
    {
        foreach (GameObject item in (items ?? []).Where(item => item.Exists()))
        {
            Transform thrown = item.Transform;
            Tween spin = Tween.Turn(thrown, 720f * Axis.Up, seconds: 1f);
            (spin.Ease, spin.Loops) = (Ease.Linear, -1);
            new TweenSequence()
                .Append(Tween.Jump(thrown, Transform.Position + RandomDropOffset(dropSize), jump_power, Jumps, jump_during))
                .AppendPause(hold_time)
                .AppendCall(() => SendHome(item));
        }
    }

    /// <summary>A whole number of units each way.</summary>
    private static Vector3 RandomDropOffset(Vector2 size)
    {
        (int x, int z) = ((int)size.X, (int)size.Y);
        return new(GameRandom.Range(-x, x), 0f, GameRandom.Range(-z, z));
    }

    private void SendHome(GameObject item)
    {
        if (!item.Exists())
            return;
        AnimationMoveToTarget flight = item.AddComponent<AnimationMoveToTarget>();
        flight.target = target.Exists() ? target.Transform : null;
        flight.speed = fly_speed;
        flight.OnActionOver = arrived =>
        {
            callback_over?.Invoke(arrived); // first: to scripts a destroyed object is no more than nothing
            arrived.Destroy();
        };
    }
}
