namespace Engine.Scene;

/// <summary>Whose axes a movement follows.</summary>
public enum Space
{
    Self = 0,
    World = 1,
}
