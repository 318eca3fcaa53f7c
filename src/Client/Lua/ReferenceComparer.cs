namespace Client.Lua;

/// <summary>Tells objects apart by identity, whatever their own idea of equality.</summary>
public static class ReferenceComparer
{
    public static ReferenceEqualityComparer Instance => ReferenceEqualityComparer.Instance;
}
