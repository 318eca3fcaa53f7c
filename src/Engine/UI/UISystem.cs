using Engine.Rendering;
using Engine.Rendering.Drawing;
using Engine.Rendering.Views;
using Engine.UI.Canvases;
using Engine.UI.Elements;
using Engine.UI.Immediate;

namespace Engine.UI;

/// <summary>Brings the user interface up to date each frame and draws it.</summary>
public sealed class UISystem : WorldSystem, IDrawSource
{
    public UISystem()
    {
        World.Current.System<RenderSystem>().AddSource(this);
        ImmediateGui.Begin();
    }

    internal static UISystem Current => World.Current.System<UISystem>();

    /// <summary>All canvases that are switched on, in the order in which that happened.</summary>
    internal List<Canvas> Canvases { get; } = [];

    internal List<CanvasScaler> Scalers { get; } = [];

    internal RebuildQueue Rebuilds { get; } = new();

    internal ColorFades Fades { get; } = new();

    public override void LayOut()
    {
        Fades.Run();
        Update();
        ImmediateGui.Begin();
    }

    /// <summary>Adds the canvases that a camera shows, or those on top of everything.</summary>
    public void Draw(Camera? camera, DrawList list)
    {
        foreach (Canvas canvas in Canvases)
        {
            if (!canvas.HasSurface)
                continue;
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
        if (camera is null)
            ImmediateGui.Draw(list);
    }

    internal void Update()
    {
        for (int i = 0; i < Scalers.Count; i++) // what hears of its new size may switch others on and off
            Scalers[i].Apply();
        for (int i = 0; i < Canvases.Count; i++)
            Canvases[i].FitToScreen();
        Rebuilds.Run();
        for (int i = 0; i < Canvases.Count; i++)
            Canvases[i].Surface.Update();
    }
}
