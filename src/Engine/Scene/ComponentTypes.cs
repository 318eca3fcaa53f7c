using System.Reflection;

namespace Engine.Scene;

/// <summary>Component classes by their short names, as scene files and scripts write them.</summary>
public static class ComponentTypes
{
    private static readonly Dictionary<string, Type> ByName = [];
    private static readonly HashSet<Assembly> Added = [];

    static ComponentTypes() => Add(typeof(Component).Assembly);

    /// <summary>Adds all component classes of an assembly. Names must be unique over all of them.</summary>
    public static void Add(Assembly assembly)
    {
        if (!Added.Add(assembly))
            return;
        foreach (Type type in assembly.GetTypes())
        {
            if (typeof(Component).IsAssignableFrom(type) && !type.IsAbstract)
                ByName.Add(type.Name, type);
        }
    }

    public static Type? Find(string name) => ByName.GetValueOrDefault(name);
}
