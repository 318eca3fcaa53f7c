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
            if (field == value)
                return;
            field = value;
            if (IsActiveAndEnabled)
                UI.Canvases.Canvas.NoteOrderChange(Transform);
        }
    } = true;
}
