namespace Client.Drama.Events;

/// <summary>What happens to things that the game shows anyway.</summary>
public enum ControlInGameObjAction
{
    Hide,
    Show,
}
