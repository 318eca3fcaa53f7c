namespace Client.UI.Hud;

/// <summary>Shows texts that float for a while, and keeps them for the next ones when they have ended.</summary>
public abstract class FloatingTexts : ScriptComponent
{
    /// <summary>Whether any text hasn't ended yet.</summary>
    public abstract bool isVisible { get; }

    /// <summary>Ends all texts at once.</summary>
    public abstract void Clear();
}
