namespace Client.Tests.Wrappers;

public sealed class Torch : Lamp
{
    public string Move(string place) => $"place {place}";
}
