using Engine.Input;
using Engine.Rendering;
using Engine.Rendering.Drawing;
using Engine.Rendering.Textures;
using Engine.Rendering.Views;
using Engine.UI.Events;
using Engine.WKit.Events;
using Engine.WKit.Panels;
using Engine.WKit.Widgets;

namespace Engine.Tests.WKit;

/// <summary>A world with the toolkit's root on a screen of 1920 x 1080, so that a unit is a pixel, and a player who uses it.</summary>
internal sealed class Toolkit : IDisposable
{
    public static readonly Vector2 Middle = new(960f, 540f);

    public Toolkit()
    {
        Graphics.Device.Resize(1920, 1080);
        World = new();
        Root = new GameObject("root", typeof(WKRoot), typeof(WKPanel)) { Layer = Layers.Water };
        Camera = Add<Camera>(Root.Transform);
        (Camera.IsOrthographic, Camera.OrthographicSize, Camera.NearPlane, Camera.FarPlane) = (true, 1f, -2f, 2f);
        (Camera.Clear, Camera.CullingMask) = (CameraClear.Depth, Layers.MaskOf(Layers.Water));
        Camera.GameObject.AddComponent<WKEventCamera>();
        new GameObject("events", typeof(EventSystem), typeof(StandaloneInputModule));
    }

    public World World { get; }

    public GameObject Root { get; }

    public Camera Camera { get; }

    /// <summary>What went to the graphics device in the last frame.</summary>
    public IReadOnlyList<DrawCommand> Drawn => ((NullDevice)Graphics.Device).Drawn;

    public void Dispose()
    {
        World.Dispose();
        Graphics.Device = new NullDevice(); // a test may have changed its size
    }

    /// <summary>Puts a component on a new object.</summary>
    public static T Add<T>(Transform parent, float x = 0f, float y = 0f) where T : Component
    {
        GameObject added = new(typeof(T).Name) { Layer = parent.GameObject.Layer };
        added.Transform.SetParent(parent, keepWorldPlacement: false);
        added.Transform.LocalPosition = new(x, y, 0f);
        return added.AddComponent<T>();
    }

    /// <summary>Adds a plain white area.</summary>
    public WKTexture AddArea(float x, float y, int width, int height, int depth = 0, Transform? parent = null)
    {
        WKTexture area = Add<WKTexture>(parent ?? Root.Transform, x, y);
        (area.Texture, area.Width, area.Height, area.Depth) = (Texture2D.White, width, height, depth);
        return area;
    }

    public void Frames(int count = 1, float seconds = 0.02f)
    {
        for (int i = 0; i < count; i++)
            World.RunFrame(seconds);
    }

    public void Press(Vector2 point)
    {
        Feed(InputEvent.MouseMoved(point));
        Feed(InputEvent.MouseDown(0));
    }

    public void Click(Vector2 point)
    {
        Press(point);
        Feed(InputEvent.MouseUp(0));
    }

    public void Type(params ReadOnlySpan<KeyCode> keys)
    {
        foreach (KeyCode key in keys)
        {
            Feed(InputEvent.KeyDown(key));
            Feed(InputEvent.KeyUp(key));
        }
    }

    public void Feed(InputEvent input)
    {
        UserInput.Feed(input);
        Frames();
    }
}
