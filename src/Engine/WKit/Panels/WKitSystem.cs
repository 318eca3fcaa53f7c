using Engine.UI.Events;
using Engine.WKit.Events;
using Engine.WKit.Tweens;

namespace Engine.WKit.Panels;

/// <summary>Keeps the toolkit's interface in line with the screen, and its panels up to date.</summary>
internal sealed class WKitSystem : FrameSystem
{
    private readonly List<WKPanel> _panels = [];
    private Vector2 _screen = WKEventCamera.ScreenSize;

    public static WKitSystem Current => World.Current.System<WKitSystem>();

    /// <summary>The control under each pointer.</summary>
    public Dictionary<int, WKListener> Hovered { get; } = [];

    /// <summary>Used draw calls that wait for their next panel.</summary>
    public List<WKDrawCall> Inactive { get; } = [];

    /// <summary>Reused by searches for tweens.</summary>
    public List<WKTweener> Candidates { get; } = [];

    /// <inheritdoc cref="WKEventCamera.ScreenResized"/>
    public UIEvent ScreenResized { get; } = new();

    /// <inheritdoc cref="WKEventCamera.LastTouchPosition"/>
    public Vector2 LastTouchPosition { get; set; }

    /// <summary>Whether the screen has another size than in the last frame.</summary>
    public bool IsScreenNew { get; private set; }

    /// <summary>The highest depth of all panels that are on.</summary>
    public int TopDepth => _panels.Count == 0 ? 0 : _panels[^1].Depth;

    public override void BeginFrame()
    {
        IsScreenNew = _screen != WKEventCamera.ScreenSize;
        if (!IsScreenNew)
            return;
        _screen = WKEventCamera.ScreenSize;
        foreach (WKRoot root in World.Active<WKRoot>())
            root.Fit();
        ScreenResized.Invoke();
    }

    public override void LayOut()
    {
        int rank = 0, drawIndex = 0;
        for (int i = 0; i < _panels.Count; i++) // an anchor may switch panels on and off
        {
            WKPanel panel = _panels[i];
            try
            {
                panel.Refresh(ref rank, ref drawIndex);
            }
            catch (Exception error)
            {
                Log.Exception(error, panel);
            }
        }
    }

    /// <summary>Puts a panel into its place in the drawing order; of those with one depth the newest is the last.</summary>
    public void Add(WKPanel panel)
    {
        int index = _panels.Count;
        while (index > 0 && _panels[index - 1].Depth > panel.Depth)
            index--;
        _panels.Insert(index, panel);
    }

    public void Remove(WKPanel panel) => _panels.Remove(panel);
}
