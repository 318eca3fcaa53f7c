namespace Client.Tests.Wrappers;

[ForScripts]
public sealed class Torch : Lamp
{
    public string Move(string place) => $"place {place}";
}
