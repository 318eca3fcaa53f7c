namespace Engine.Rendering.Materials;

/// <summary>What a drawn pixel does to the stencil value; materials store the number.</summary>
public enum StencilOperation
{
    Keep = 0,
    Zero = 1,
    Replace = 2,
    Increment = 3,
    Decrement = 4,
    Invert = 5,
    IncrementWrap = 6,
    DecrementWrap = 7,
}
