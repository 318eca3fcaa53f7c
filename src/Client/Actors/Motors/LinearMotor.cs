/*
 * Aims anew at the destination in each step, while Motor counts down the time and ends the flight.
 */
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
        Vector3 offset = Destination - Transform.Position;
        float distance = offset.Length(), step = speed * seconds;
        Transform.Position += offset.Normalized() * step;
        // The double cross product is the part of up at right angles to the path.
        if (!offset.IsZero())
            Transform.LookAt(Destination, offset == Axis.Up ? Axis.Up : Vector3.Cross(offset, Vector3.Cross(Axis.Up, offset)));
        // With 0.3 to go, a step of 0.15 and tolerance 0.2, it has arrived.
        return distance - step >= tolerance;
    }
}
