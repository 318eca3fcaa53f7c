using Client.Net.Protocols;

namespace Client.Actors.Reports;

/// <summary>A movement report with milliseconds and whole numbers.</summary>
public sealed class MoveCommand() : MoveReport(ClientMessage.MoveCommand)
{
    /// <summary>Metres per second.</summary>
    public float speed;

    public int extraDirection;

    public override void Tell() => Tell(speed, extraDirection);

    protected override void WriteSpeed(BinaryWriter writer) => writer.Write(speed);

    protected override void WriteExtraDirection(BinaryWriter writer) => writer.Write(extraDirection);
}
