namespace Client.Worlds;

/// <summary>Answers what lies under a point of the world.</summary>
public static class GroundProbe
{
    /// <summary>Seconds since the device started.</summary>
    public static double GetTickSeconds() => Environment.TickCount64 / 1000.0;
}
