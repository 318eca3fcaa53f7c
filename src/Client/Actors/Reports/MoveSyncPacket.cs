using Client.Net.Protocols;

namespace Client.Actors.Reports;

/// <summary>A movement report with seconds, and smaller by two bytes.</summary>
public sealed class MoveSyncPacket() : MoveReport(ClientMessage.MoveSyncPacket)
{
    /// <summary>Metres per second, with 8 bits of fraction.</summary>
    public ushort speed;

    public ushort extraDirection;

    public override void Tell() => Tell(speed, extraDirection);

    protected override void WriteSpeed(BinaryWriter writer) => writer.Write(speed);

    protected override void WriteExtraDirection(BinaryWriter writer) => writer.Write(extraDirection);
}
