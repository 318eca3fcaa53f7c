namespace Client.Skills.Acts;

/// <remarks>Small tools that several events use.</remarks>
public static partial class SkillActFactory
{
    /// <summary>A component of the object itself, or of the first active one below it, with a name.</summary>
    public static T? FindChildComponent<T>(GameObject root, string name) where T : Component
        => Array.Find(root.GetComponentsInChildren<T>(), candidate => candidate.Name == name);

    /// <summary>The items whose bits are set, of the first 31; all for -1, none for 0.</summary>
    public static T[]? SelectByMask<T>(T[]? items, int mask)
        => items is null || mask == 0 ? null
            : mask == -1 ? items
            : [.. items.Where((_, index) => index < 31 && (mask & (1 << index)) != 0)];
}
