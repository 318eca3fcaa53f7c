using System.Reflection;
using Engine.Assets;

namespace Engine.Scene;

/// <summary>Component classes, and those of data assets, by their short names, as files and scripts write them.</summary>
public static class ComponentTypes
{
    private static readonly Dictionary<string, Type> ByName = [];
    private static readonly HashSet<Assembly> Added = [];

    static ComponentTypes() => Add(typeof(Component).Assembly);

    /// <summary>All that the program is made of; the engine itself comes first.</summary>
    internal static IReadOnlyCollection<Assembly> Assemblies => Added;

    /// <summary>Adds all such classes of an assembly. Names must be unique over all of them.</summary>
    public static void Add(Assembly assembly)
    {
        if (!Added.Add(assembly))
            return;
        foreach (Type type in assembly.GetTypes())
        {
            if ((typeof(Component).IsAssignableFrom(type) || typeof(DataAsset).IsAssignableFrom(type)) && !type.IsAbstract && !ByName.TryAdd(type.Name, type))
                throw new ArgumentException($"{type} has the name of {ByName[type.Name]}: files couldn't tell them apart");
        }
    }

    public static Type? Find(string name) => ByName.GetValueOrDefault(name);
}
