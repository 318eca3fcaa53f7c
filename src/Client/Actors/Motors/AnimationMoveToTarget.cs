namespace Client.Actors.Motors;

/// <summary>Moves its object to a target, by the same length in each frame, and then takes itself off.</summary>
public sealed class AnimationMoveToTarget : ScriptComponent
{
    public Transform? target;

    /// <summary>In units a frame.</summary>
    public float speed = 1f;

    /// <summary>Told of the object once it is there, or once there is nothing left to get to.</summary>
    public Action<GameObject>? OnActionOver;

    public override void OnFrame()
    {
        if (target.Exists())
        {
            Vector3 next = VectorMath.MoveTowards(Transform.Position, target.Position, speed);
            Transform.Position = next;
            if (next != target.Position)
                return;
        }
        this.Destroy();
        OnActionOver?.Invoke(GameObject);
    }
}
