namespace Engine.Scene.Frames;

/// <summary>The calls of a frame that a component class may take part in.</summary>
[Flags]
internal enum FramePhases
{
    None = 0,
    Start = 1,
    Frame = 2,
    LateFrame = 4,
    FixedStep = 8,
    Gui = 16,
    Gizmos = 32,
}
