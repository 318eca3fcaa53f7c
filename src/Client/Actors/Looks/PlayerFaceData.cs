namespace Client.Actors.Looks;

/// <summary>An expression: the pictures that eyes and mouth show. What it doesn't control goes on moving.</summary>
public sealed class PlayerFaceData
{
    public bool controlEyes = true;
    public int eyes;
    public bool controlMouth = true;
    public int mouth;
}
