using Client.Lua;
using Client.Net.Protocols;

namespace Client.Actors.Reports;

/// <summary>Where the player's own actor is and how it moves: what a server and the other players need to know.</summary>
public abstract class MoveReport(ClientMessage kind) : GameDataRecord(kind)
{
    public const ushort Moving = 1;
    public const ushort Stopped = 2;

    /// <summary>A bit of <see cref="state"/>: the extra direction is sent along.</summary>
    public const ushort HasExtraDirection = 0x0800;

    public Vector3 position;

    /// <summary>The server's time; the unit is that of the kind.</summary>
    public double time;

    public ushort state;

    /// <summary>Where it looks or goes: 65536 steps a turn, from x towards z.</summary>
    public int direction;

    /// <summary>Milliseconds since the last report.</summary>
    public ushort elapsedMs;

    /// <summary>The number that the scripts have set last.</summary>
    public byte stampSn;

    public override void Write(BinaryWriter writer)
    {
        writer.Write(position.X);
        writer.Write(position.Y);
        writer.Write(position.Z);
        writer.Write(time);
        writer.Write(state);
        writer.Write(direction);
        writer.Write(elapsedMs);
        WriteSpeed(writer);
        writer.Write(stampSn);
        if ((state & HasExtraDirection) != 0)
            WriteExtraDirection(writer);
    }

    /// <summary>Hands the report to the scripts, which send it in a message of theirs.</summary>
    public abstract void Tell();

    protected abstract void WriteSpeed(BinaryWriter writer);

    protected abstract void WriteExtraDirection(BinaryWriter writer);

    protected void Tell(double speed, int extraDirection)
        => ScriptFunction.Call("SendPlayerMove", position.X, position.Y, position.Z, time, state, direction, elapsedMs, speed, stampSn, extraDirection);
}
