using Client.Actors.Reports;
using Client.Diagnostics;
using Client.Timers;
using Client.Worlds.Ground;

namespace Client.Actors.Behaviours;

/// <summary>Moves the player's own actor and reports where it is.</summary>
public abstract class HostMoveBehavior(ObjectBehaviorKind kind) : ObjectBehavior(kind)
{
    /// <summary>Whether reports are wanted at all.</summary>
    protected static bool IsReporting => !VXDebug.Instance.IsClientMove;

    protected static bool IsWalkable(Vector3 position) => NavNative.IsValidPoint(position.X, position.Y, position.Z);

    /// <summary>The nearest place where somebody can stand; the place itself when there is none around.</summary>
    protected static Vector3 NearestGround(Vector3 position)
    {
        Span<Vector3> path = stackalloc Vector3[2];
        return NavNative.FindPath(position, position, path) > 0 ? path[0] : position;
    }

    /// <param name="direction">Where it looks or goes.</param>
    /// <param name="speed">Metres per second.</param>
    /// <param name="hasStopped">Whether it stands from now on.</param>
    /// <param name="usePacket">Chooses the smaller form.</param>
    protected void Report(Vector3 direction, float speed, bool hasStopped, bool usePacket)
    {
        Vector3 position = Body!.Position;
        int angle = GroundProbe.DirToAngle16(direction.X, direction.Z);
        TimeUtil clock = TimeUtil.Server;
        MoveReport report;
        if (usePacket)
            report = new MoveSyncPacket { time = clock.GetServerSeconds(), speed = (ushort)GroundProbe.ToFixed8(speed) };
        else
        {
            if (!NativeBitImage.GetPixel(position.X, position.Z))
                Log.Warning($"发送 x = {position.X}, z = {position.Z}");
            report = new MoveCommand { time = clock.GetServerMillisecondsTime(), speed = speed, extraDirection = angle };
        }
        report.position = position;
        report.state = hasStopped ? MoveReport.Stopped : MoveReport.Moving;
        report.direction = angle;
        report.elapsedMs = MoveBehaviourUtil.GetElapsedMs();
        report.stampSn = TimeUtil.MoveStampSn;
        report.Tell();
    }

    /// <summary>Lets the clock of all reports begin anew. While the actor moves, what the milliseconds were rounded up by stays on it.</summary>
    protected static void CountReport(bool hasStopped)
    {
        if (!IsReporting)
            return;
        if (hasStopped)
            MoveBehaviourUtil.ResetSendClock();
        else
            MoveBehaviourUtil.TakeOff(MoveBehaviourUtil.GetElapsedMs());
    }
}
