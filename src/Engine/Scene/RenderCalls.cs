namespace Engine.Scene;

/// <summary>The calls during drawing that a component class may take part in.</summary>
[Flags]
internal enum RenderCalls
{
    None = 0,
    BeforeCull = 1,
    BeforeRender = 2,
    AfterRender = 4,
    ImageEffect = 8,
    BeforeDrawn = 16,
    Visible = 32,
    Invisible = 64,
}
