namespace Engine.Rendering.Materials;

/// <summary>How a pixel's depth or stencil value is compared; materials store the number.</summary>
public enum CompareFunction
{
    Disabled = 0,
    Never = 1,
    Less = 2,
    Equal = 3,
    LessEqual = 4,
    Greater = 5,
    NotEqual = 6,
    GreaterEqual = 7,
    Always = 8,
}
