namespace Client.Tests.Wrappers;

public enum LampState
{
    Off,
    Dim,
    Bright = 5,
}
