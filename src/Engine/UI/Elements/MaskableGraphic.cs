using Engine.Scene.Saving;

namespace Engine.UI.Elements;

/// <summary>A graphic that masks above it cut off.</summary>
[ForScripts]
public abstract class MaskableGraphic : Graphic
{
    [Saved]
    public bool Maskable
    {
        get;
        set
        {
            if (!Fields.Change(ref field, value))
                return;
            if (IsActiveAndEnabled)
                UI.Canvases.Canvas.NoteOrderChange(Transform);
        }
    } = true;
}
