using Engine.Rendering.Views;
using Engine.Scene.Saving;
using Engine.UI.Canvases;

namespace Engine.UI.Elements;

/// <summary>Cuts off everything below it at the shape of the graphic on its own object.</summary>
[ForScripts]
public class Mask : UIComponent, IRaycastFilter
{
    /// <summary>Whether the graphic itself is seen too.</summary>
    [Saved]
    public bool ShowMaskGraphic
    {
        get;
        set
        {
            if (!Fields.Change(ref field, value))
                return;
            if (IsActiveAndEnabled)
                Canvas.NoteOrderChange(Transform);
        }
    } = true;

    /// <summary>The shape; without one nothing is cut off.</summary>
    public Graphic? Graphic => field.Exists() ? field : field = GetComponent<Graphic>();

    public override void OnEnable() => Canvas.NoteOrderChange(Transform);

    public override void OnDisable() => Canvas.NoteOrderChange(Transform);

    public bool IsRaycastValid(Vector2 screenPoint, Camera? camera)
        => !IsActive || Graphic is not { IsActiveAndEnabled: true } || RectTransform.ContainsScreenPoint(screenPoint, camera);
}
