namespace Engine;

/// <summary>For setters that only act on a new value.</summary>
public static class Fields
{
    /// <summary>Writes a value and says whether it is another than before.</summary>
    public static bool Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return false;
        field = value;
        return true;
    }
}
