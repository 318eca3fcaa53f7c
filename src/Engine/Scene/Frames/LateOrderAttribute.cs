namespace Engine.Scene.Frames;

/// <summary>The place of a component's late calls: lower numbers first, 0 without this mark.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class LateOrderAttribute(int order) : Attribute
{
    public int Order { get; } = order;
}
