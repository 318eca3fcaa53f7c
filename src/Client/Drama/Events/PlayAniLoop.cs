namespace Client.Drama.Events;

/// <summary>How often an animation is played.</summary>
public enum PlayAniLoop
{
    Once = 1,
    Endless,
}
