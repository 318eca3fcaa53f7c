namespace Engine.Rendering.Views;

/// <summary>What a camera wipes out before it draws.</summary>
public enum CameraClear
{
    /// <summary>Everything, then draws the sky.</summary>
    Sky = 1,

    /// <summary>Everything, to the background colour.</summary>
    Color = 2,

    /// <summary>Depth only: draws on top of the picture so far.</summary>
    Depth = 3,

    Nothing = 4,
}
