using Engine.WKit;
using Engine.WKit.Widgets;

namespace Client.UI.Hud;

/// <summary>Shows texts that float for a while, and keeps them for the next ones when they have ended.</summary>
public abstract class FloatingTexts : ScriptComponent
{
    /// <summary>Texts that grow begin with it: a scale of 0 can't be undone by a matrix.</summary>
    internal const float SmallestScale = 0.001f;

    private int _createdCount;

    /// <summary>Whether any text hasn't ended yet.</summary>
    public abstract bool isVisible { get; }

    /// <summary>Ends all texts at once.</summary>
    public abstract void Clear();

    /// <summary>A new label on top of the others, as wide as its text and still too small to be seen.</summary>
    protected WKLabel AddLabel()
    {
        WKLabel label = AddWidget<WKLabel>();
        label.Name = (_createdCount++).ToString();
        label.Overflow = LabelOverflow.ResizeFreely;
        label.Transform.LocalScale = new(SmallestScale);
        return label;
    }

    /// <summary>A new widget on top of the others. Copies of this object begin without it: nobody would take it away.</summary>
    protected T AddWidget<T>() where T : WKWidget
    {
        T widget = WKTools.AddWidget<T>(GameObject);
        widget.GameObject.IsTransient = true;
        return widget;
    }
}
