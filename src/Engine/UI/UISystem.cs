namespace Engine.UI;

/// <summary>Brings the user interface up to date each frame and draws it.</summary>
public sealed class UISystem : WorldSystem
{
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
    }

    internal void Update()
    {
        foreach (CanvasScaler scaler in Scalers)
            scaler.Apply();
        for (int i = 0; i < Canvases.Count; i++)
            Canvases[i].FitToScreen();
        Canvas.RaiseBeforeRebuild();
        Rebuilds.Run();
        for (int i = 0; i < Canvases.Count; i++)
            Canvases[i].Surface.Update();
    }
}
