namespace Engine.Scene.Saving;

/// <summary>Names entries that saved files have for a class although nothing reads them; they are passed over.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class UnreadAttribute(params string[] names) : Attribute
{
    public string[] Names => names;
}
