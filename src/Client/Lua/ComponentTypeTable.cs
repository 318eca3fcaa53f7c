namespace Client.Lua;

/// <summary>The component classes that scripts can name.</summary>
public static class ComponentTypeTable
{
    /// <summary>The component class of an exact name, without namespace; none when there is no such.</summary>
    public static Type? Find(string? name)
        => name is not null && LuaClassRegistrar.FindType(name) is { } type && typeof(Component).IsAssignableFrom(type) ? type : null;
}
