namespace Client.UI.Sounds;

/// <summary>The sound of a control, a plain click unless it names another one.</summary>
public sealed class EUIPlaySound_PX : UISound
{
    /// <summary>Kept for the panels that set it.</summary>
    public string res_sound_id = "";

    protected override string NameFor(string name) => name is "" ? ClickSound : name;
}
