using Engine.Rendering;
using Engine.Rendering.Drawing;
using Engine.Rendering.Views;
using Engine.UI.Canvases;
using Engine.UI.Elements;

namespace Engine.UI;

/// <summary>Brings the user interface up to date each frame and draws it.</summary>
public sealed class UISystem : FrameSystem
{
    /// <remarks>What is laid out here is drawn there.</remarks>
    public UISystem() => World.Current.System<RenderSystem>();

    internal static UISystem Current => World.Current.System<UISystem>();

    internal RebuildQueue Rebuilds { get; } = new();

    internal ColorFades Fades { get; } = new();

    public override void LayOut()
    {
        Fades.Run();
        Update();
    }

    /// <summary>Adds the canvases that a camera shows; without a camera those on top of everything, in pixels of the screen.</summary>
    public void Draw(Camera? camera, DrawList list)
    {
        foreach (Canvas canvas in World.Active<Canvas>())
            Guard.Run(canvas, (camera, list), static (canvas, view) => Draw(canvas, view.camera, view.list));
    }

    internal void Update()
    {
        World.Active<CanvasScaler>().ForEach(static scaler => scaler.Apply());
        ActiveList<Canvas> canvases = World.Active<Canvas>();
        canvases.ForEach(static canvas => canvas.FitToScreen());
        Rebuilds.Run();
        canvases.ForEach(static canvas => canvas.Surface.Update());
    }

    private static void Draw(Canvas canvas, Camera? camera, DrawList list)
    {
        if (!canvas.HasSurface)
            return;
        Canvas root = canvas.Root;
        if (camera is null)
        {
            if (root.IsOverlay)
                canvas.Surface.Draw(list, Layers.All, sortPoint: default);
        }
        else if (root.Mode == CanvasMode.World)
            canvas.Surface.Draw(list, camera.CullingMask, root.Transform.Position);
        else if (root.WorldCamera == camera)
            canvas.Surface.Draw(list, camera.CullingMask, camera.Transform.Position);
    }
}
