namespace Client.Worlds.SceneTools;

/// <summary>Lets an object glide to the place of another one, quickly at first and gently at the end.</summary>
[ForScripts]
public sealed class TransformLerp : ScriptComponent
{
    /// <summary>The share of the way that a second adds to each step.</summary>
    public float speed;

    /// <summary>Who moves.</summary>
    public Transform? target;

    /// <summary>Where to. Setting it starts nothing, see <see cref="SetEnd"/>.</summary>
    public Transform? end;

    private float _factor = 2f; // above 1 it rests

    /// <summary>Starts a move from where the target is now.</summary>
    public void SetEnd(Transform? end) => (this.end, _factor) = (end, 0f);

    public override void OnFrame()
    {
        if (_factor > 1f || !target.Exists() || !end.Exists())
            return;
        _factor += Clock.FrameTime * speed;
        target.Position = VectorMath.Lerp(target.Position, end.Position, _factor);
        target.Rotation = Quaternion.Slerp(target.Rotation, end.Rotation, Scalar.Clamp01(_factor));
    }
}
