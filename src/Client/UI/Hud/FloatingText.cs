namespace Client.UI.Hud;

/// <summary>One text that floats for a while, or waits to be shown again.</summary>
public abstract class FloatingText
{
    /// <summary>In seconds of <see cref="Engine.Scene.Frames.Clock.RealTime"/>.</summary>
    public float StartTime { get; internal set; }

    /// <summary>False once something else has destroyed what the text is shown with.</summary>
    internal abstract bool Exists { get; }

    internal abstract void Show(bool isShown);
}
