namespace Client.Actors.Looks;

/// <summary>The colours that a model comes in.</summary>
[ForScripts]
public sealed class MonsterColorData
{
    public List<Color> Colors = [];
}
