namespace Engine.WKit.Layouts;

/// <summary>Places the objects below it.</summary>
[ForScripts]
public abstract class WKContainer : ScriptComponent
{
    /// <summary>Lays everything out now.</summary>
    public abstract void Reposition();
}
