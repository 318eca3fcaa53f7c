using Engine.Rendering.Views;
using Engine.UI.Canvases;

namespace Engine.UI.Elements;

/// <summary>Cuts off everything below it at the edges of its own rectangle.</summary>
[ForScripts]
public class RectMask2D : UIComponent, IRaycastFilter
{
    public override void OnEnable() => Canvas.NoteOrderChange(Transform);

    public override void OnDisable() => Canvas.NoteOrderChange(Transform);

    public bool IsRaycastValid(Vector2 screenPoint, Camera? camera)
        => !IsActive || RectTransform.ContainsScreenPoint(screenPoint, camera);
}
