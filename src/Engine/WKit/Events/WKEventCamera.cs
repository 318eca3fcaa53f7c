using Engine.Collisions;
using Engine.Device;
using Engine.Rendering.Views;
using Engine.UI.Events;
using Engine.WKit.Panels;
using Engine.WKit.Widgets;

namespace Engine.WKit.Events;

/// <summary>Finds the toolkit's controls, which are box colliders, in the picture of the camera beside it.</summary>
/// <remarks>The control that is seen on top comes first, whatever its collider's distance.</remarks>
[ForScripts]
[Requires(typeof(Camera))]
public sealed class WKEventCamera : Raycaster
{
    private readonly RayHit[] _hits = new RayHit[256];
    private readonly List<(GameObject Control, int DrawIndex, int Level, RayHit Hit)> _found = [];

    /// <summary>The one whose picture lies on top; none when there is none.</summary>
    public static WKEventCamera? Current
    {
        get
        {
            WKEventCamera? top = null;
            foreach (Raycaster raycaster in World.Active<Raycaster>())
            {
                if (raycaster is WKEventCamera camera && (top is null || camera.EventCamera.Depth > top.EventCamera.Depth))
                    top = camera;
            }
            return top;
        }
    }

    /// <summary>In pixels.</summary>
    public static Vector2 ScreenSize => new(Math.Max(Screen.Width, 1), Math.Max(Screen.Height, 1));

    /// <summary>Raised at the beginning of a frame whose screen has a new size.</summary>
    public static UIEvent ScreenResized => WKitSystem.Current.ScreenResized;

    /// <summary>Where the pointer is that did something last, in pixels from the lower left corner.</summary>
    public static Vector2 LastTouchPosition => WKitSystem.Current.LastTouchPosition;

    /// <summary>Seconds that also pass while the game is paused.</summary>
    public static float RealTime => Clock.RealTime;

    public override Camera EventCamera => field ??= GetComponent<Camera>()!;

    /// <summary>The event camera that shows a layer; none when there is none.</summary>
    public static WKEventCamera? ForLayer(int layer)
    {
        foreach (Raycaster raycaster in World.Active<Raycaster>())
        {
            if (raycaster is WKEventCamera camera && Shows(camera.EventCamera, layer))
                return camera;
        }
        return null;
    }

    /// <summary>Any camera that shows a layer, first those of the toolkit.</summary>
    public static Camera? CameraForLayer(int layer)
        => ForLayer(layer)?.EventCamera ?? Array.Find(Camera.All, camera => Shows(camera, layer));

    /// <summary>Whether a pointer holds a control.</summary>
    public static bool IsPressed(GameObject? control) => control.Exists() && control.GetComponent<WKListener>() is { IsPressed: true };

    /// <summary>Whether a pointer is over a control.</summary>
    public static bool IsHighlighted(GameObject? control) => control.Exists() && control.GetComponent<WKListener>() is { IsHighlighted: true };

    public override void Raycast(PointerEventData data, List<RaycastResult> results)
    {
        if (!EventCamera.IsActiveAndEnabled || !EventCamera.PixelRect.Contains(data.Position))
            return;
        Ray ray = EventCamera.ScreenPointToRay(new(data.Position, 0f));
        int count = Physics.RayCastAll(ray, _hits, EventCamera.FarPlane - EventCamera.NearPlane, EventCamera.CullingMask, hitTriggers: true);
        _found.Clear();
        for (int i = 0; i < count; i++)
        {
            if (_hits[i].Collider is { } collider)
                Add(collider.GameObject, _hits[i]);
        }
        Array.Clear(_hits, 0, count);
        _found.Sort(static (one, other) => one.DrawIndex != other.DrawIndex ? other.DrawIndex.CompareTo(one.DrawIndex) : other.Level.CompareTo(one.Level));
        if (_found.Count > 0)
            _found[0].Control.GetOrAddComponent<WKListener>(); // who hears what the pointer does now
        for (int i = 0; i < _found.Count; i++)
        {
            results.Add(new()
            {
                GameObject = _found[i].Control,
                Raycaster = this,
                Distance = _found[i].Hit.Distance,
                Depth = -i,
            });
        }
    }

    private static bool Shows(Camera camera, int layer) => (camera.CullingMask & Layers.MaskOf(layer)) != 0;

    /// <summary>Adds a control with its place in the drawing order, unless its panel cuts it off at that point.</summary>
    private void Add(GameObject control, RayHit hit)
    {
        WKPanel? panel = control.GetComponentInParent<WKPanel>();
        if (panel is not null && !panel.Shows(hit.Point))
            return;
        _found.Add((control, DrawIndexOf(control.Transform) ?? panel?.FirstDrawIndex ?? 0, control.Transform.Level, hit));
    }

    /// <summary>That of the widget on an object, else the first below it.</summary>
    private static int? DrawIndexOf(Transform node)
    {
        if (node.GameObject.GetComponent<WKWidget>() is { IsActiveAndEnabled: true } widget)
            return widget.DrawIndex;
        int? first = null;
        for (int i = 0; i < node.ChildCount; i++)
        {
            if (DrawIndexOf(node.GetChild(i)) is { } index && !(index >= first))
                first = index;
        }
        return first;
    }
}
