using Engine.Device;
using Engine.Scene.Saving;

namespace Engine.WKit.Panels;

/// <summary>Scales the toolkit's interface below it to the screen, for a camera that sees two units of the world from top to bottom.</summary>
[ForScripts]
public sealed class WKRoot : ScriptComponent, IListed<WKRoot>
{
    [Saved]
    public ScalingStyle ScalingStyle { get; set => Set(ref field, value); } = ScalingStyle.Fitted;

    /// <summary>The width that the interface was made for.</summary>
    [Saved]
    public int ManualWidth { get; set => Set(ref field, Math.Max(value, 1)); } = 1920;

    /// <summary>The height that the interface was made for.</summary>
    [Saved]
    public int ManualHeight { get; set => Set(ref field, Math.Max(value, 1)); } = 1080;

    /// <summary>Whether the whole width stays in the picture.</summary>
    [Saved]
    public bool FitWidth { get; set => Set(ref field, value); }

    /// <summary>Whether the whole height stays in the picture.</summary>
    [Saved]
    public bool FitHeight { get; set => Set(ref field, value); } = true;

    /// <summary>How many units the screen is high.</summary>
    public float ActiveHeight
    {
        get
        {
            if (ScalingStyle == ScalingStyle.Pixels)
                return Math.Max(Screen.Height, 1);
            float forWidth = (float)ManualWidth * Math.Max(Screen.Height, 1) / Math.Max(Screen.Width, 1);
            return !FitWidth ? ManualHeight : FitHeight ? MathF.Max(forWidth, ManualHeight) : forWidth;
        }
    }

    internal float PixelsPerUnit => Screen.Height / ActiveHeight;

    public override void OnEnable()
    {
        _ = WKitSystem.Current; // which has it follow the screen
        Fit();
    }

    /// <summary>Follows the screen.</summary>
    internal void Fit() => Transform.LocalScale = new(2f / ActiveHeight);

    private void Set<T>(ref T field, T value)
    {
        if (!Fields.Change(ref field, value))
            return;
        if (IsActiveAndEnabled)
            Fit();
    }
}
