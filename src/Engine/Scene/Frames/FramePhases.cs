namespace Engine.Scene.Frames;

/// <summary>The calls of a frame that a component class may take part in: "Frame" stands for <see cref="ScriptComponent.OnFrame"/>.</summary>
[Flags]
internal enum FramePhases
{
    None = 0,
    Frame = 1,
    LateFrame = 2,
    FixedStep = 4,
    Gui = 8,
    DrawGizmos = 16,
}
