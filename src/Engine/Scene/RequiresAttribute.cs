namespace Engine.Scene;

/// <summary>Names a component that an object must have for this one; it is added first when it is missing, and this one is destroyed with it.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class RequiresAttribute(Type component) : Attribute
{
    public Type Component { get; } = component;
}
