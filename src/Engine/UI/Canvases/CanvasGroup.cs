using Engine.Scene.Saving;

namespace Engine.UI.Canvases;

/// <summary>Fades everything on its object and below it, or lets pointers through.</summary>
[ForScripts]
public sealed class CanvasGroup : Behaviour
{
    /// <summary>1 shows the elements as they are, 0 hides them.</summary>
    [Saved]
    public float Alpha
    {
        get;
        set
        {
            if (field == value || float.IsNaN(value))
                return;
            field = value;
            Canvas.NoteOrderChange(Transform);
        }
    } = 1f;

    /// <summary>Whether pointers hit the elements.</summary>
    [Saved]
    public bool BlocksRaycasts { get; set; } = true;

    public override void OnEnable() => Canvas.NoteOrderChange(Transform);

    public override void OnDisable() => Canvas.NoteOrderChange(Transform);
}
