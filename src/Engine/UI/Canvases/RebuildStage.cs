namespace Engine.UI.Canvases;

/// <summary>The steps in which the user interface is brought up to date, in their order.</summary>
public enum RebuildStage
{
    PreLayout,
    Layout,
    PostLayout,
    PreRender,
    LatePreRender,
}
