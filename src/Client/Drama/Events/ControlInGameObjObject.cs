namespace Client.Drama.Events;

/// <summary>Which of the things that the game shows anyway.</summary>
public enum ControlInGameObjObject
{
    HostPlayer,
    Others,
}
