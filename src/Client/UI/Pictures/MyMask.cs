using Engine.Device;
using Engine.Rendering.Materials;
using Engine.Rendering.Views;
using Engine.UI;
using Engine.UI.Canvases;

namespace Client.UI.Pictures;

/// <summary>Tells a material which part of the screen lies behind this rectangle, once.</summary>
public sealed class MyMask : ScriptComponent
{
    /// <summary>The width of saved rectangles counts in this ratio of the screen's sides, whatever the screen is like.</summary>
    private const float SavedAspect = 1.7777778f;

    /// <summary>The one that draws the canvas when none is set.</summary>
    public Camera? uiCamera;

    /// <summary>The one that this rectangle lies on when none is set.</summary>
    public Canvas? canvas;

    /// <summary>Gets the edges in pixels of the screen.</summary>
    public Material? sharedMat;

    public override void OnStart()
    {
        if (!canvas.Exists())
            canvas = GameObject.GetComponentInParent<Canvas>();
        if (!uiCamera.Exists())
            uiCamera = canvas?.EventCamera;
        if (!uiCamera.Exists() || !sharedMat.Exists() || Transform is not RectTransform rect)
            return;
        Log.Info(FormattableString.Invariant($"{Screen.Width} {Screen.Height}"));
        Vector3 position = uiCamera.WorldToScreenPoint(Transform.Position);
        Log.Info("screen: " + ToText(position));
        Vector2 size = rect.Rect.Size / new Vector2(SavedAspect, (float)Screen.Width / Screen.Height);
        Vector2 low = position.AsVector2() - size / 2f, high = low + size;
        Log.Info("pos: " + ToText(new(low, position.Z)));
        sharedMat.SetFloat("_MinX", low.X);
        sharedMat.SetFloat("_MinY", low.Y);
        sharedMat.SetFloat("_MaxX", high.X);
        sharedMat.SetFloat("_MaxY", high.Y);
    }

    /// <summary>Where this object stands in the canvas's own space.</summary>
    public Vector2 TransformToCanvasLocalPosition()
    {
        Vector2 position = RectTransform.WorldToScreenPoint(Transform.Position, uiCamera);
        return canvas.Exists() && ((RectTransform)canvas.Transform).TryGetLocalPoint(position, uiCamera, out Vector2 local) ? local : default;
    }

    private static string ToText(Vector3 vector) => FormattableString.Invariant($"({vector.X:F1}, {vector.Y:F1}, {vector.Z:F1})");
}
