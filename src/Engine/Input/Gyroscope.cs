namespace Engine.Input;

/// <summary>The sensor for turning the device. Desktop computers have none.</summary>
public sealed class Gyroscope
{
    public bool IsSupported { get; internal set; }

    public bool Enabled { get; set; }

    /// <summary>Radians a second about each axis; zero while switched off.</summary>
    public Vector3 RotationRate { get => Enabled ? field : Vector3.Zero; internal set; }
}
