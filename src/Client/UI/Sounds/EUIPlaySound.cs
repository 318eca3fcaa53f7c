namespace Client.UI.Sounds;

/// <summary>The sound of a control. The old click sound has a successor.</summary>
public sealed class EUIPlaySound : UISound
{
    protected override string NameFor(string name) => name is "" or ClickSound ? "yx_anniudianji" : name;
}
