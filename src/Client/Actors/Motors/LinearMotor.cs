namespace Client.Actors.Motors;

/// <summary>Flies straight ahead, its front first.</summary>
[ForScripts]
public sealed class LinearMotor : Motor
{
    protected override void OnFlyStart() => Step(0f);

    protected override bool Step(float seconds)
    {
        if (Target.Exists())
            Destination = Target.Position;
        Vector3 way = Destination - Transform.Position;
        float distance = way.Length(), step = speed * seconds;
        Transform.Position += way.Normalized() * step;
        if (!way.IsZero())
            Transform.LookAt(Destination, way == Axis.Up ? Axis.Up : Vector3.Cross(way, Vector3.Cross(Axis.Up, way)));
        return distance - step >= tolerance;
    }
}
