/*
 * Sets up a screen, a world, a canvas and an event system, and lets tests drive them with input
 * and frames. The constructor sizes the device before it makes the world and the objects in it;
 * the device is static and outlives the panel, so Dispose puts a new one in its place. The input
 * methods end by running a frame, so a test can check their effect right after the call.
 */
using Engine.Input;
using Engine.Rendering;
using Engine.Rendering.Drawing;
using Engine.UI;
using Engine.UI.Canvases;
using Engine.UI.Events;

namespace Engine.Tests.UI;

/// <summary>A world with a canvas over the whole screen of 1280 x 720, and a player who uses it.</summary>
internal sealed class Panel : IDisposable
{
    public Panel()
    {
        Graphics.Device.Resize(1280, 720);
        World = new();
        Canvas = new GameObject("canvas", typeof(Canvas), typeof(GraphicRaycaster)).GetComponent<Canvas>()!;
        Events = new GameObject("events", typeof(EventSystem), typeof(StandaloneInputModule)).GetComponent<EventSystem>()!;
    }

    public World World { get; }

    public Canvas Canvas { get; }

    public EventSystem Events { get; }

    public void Dispose()
    {
        World.Dispose();
        Graphics.Device = new NullDevice(); // a test may have changed its size
    }

    /// <summary>Puts a component on a new object around a point of the screen.</summary>
    public T Add<T>(Vector2 center, Vector2 size, Transform? parent = null) where T : Component
    {
        T added = new GameObject(typeof(T).Name, typeof(T)).GetComponent<T>()!;
        var rect = (RectTransform)added.Transform;
        rect.SetParent(parent ?? Canvas.Transform, keepWorldPlacement: false);
        rect.SizeDelta = size;
        // This is a place in the world, so it has to come after SetParent, which keeps the local
        // placement and would carry the object along with its new parent.
        rect.Position = new(center, 0f);
        return added;
    }

    public void Frames(int count = 1, float seconds = 0.02f)
    {
        for (int i = 0; i < count; i++)
            World.RunFrame(seconds);
    }

    public void MoveTo(Vector2 point) => Feed(InputEvent.MouseMoved(point));

    public void Press(Vector2 point)
    {
        // The pointer arrives in a frame of its own before the button goes down, so a press takes
        // two frames and a click three.
        MoveTo(point);
        Feed(InputEvent.MouseDown(0));
    }

    public void Release() => Feed(InputEvent.MouseUp(0));

    public void Click(Vector2 point)
    {
        Press(point);
        Release();
    }

    /// <summary>
    /// Feeds the keys going down in their order, then the same keys going up, and runs one frame
    /// for them together.
    /// </summary>
    public void Type(params ReadOnlySpan<KeyCode> keys)
    {
        foreach (KeyCode key in keys)
            UserInput.Feed(InputEvent.KeyDown(key));
        foreach (KeyCode key in keys)
            UserInput.Feed(InputEvent.KeyUp(key));
        Frames();
    }

    public void Type(string text) => Feed(InputEvent.Typed(text));

    public void Feed(InputEvent input)
    {
        UserInput.Feed(input);
        Frames();
    }
}
