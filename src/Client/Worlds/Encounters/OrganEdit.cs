namespace Client.Worlds.Encounters;

/// <summary>Names a mechanism of the scene, for scripts and tools.</summary>
public sealed class OrganEdit : Component
{
    public int id;
    public int skill_id;
    public string name = "";
    public int moduleId;
}
