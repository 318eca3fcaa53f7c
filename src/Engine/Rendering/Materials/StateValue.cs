namespace Engine.Rendering.Materials;

/// <summary>A number that steers drawing: fixed by the shader, or read from a material property.</summary>
internal readonly record struct StateValue(int Number, int PropertyId = 0)
{
    public static implicit operator StateValue(int number) => new(number);
}
