using System.Reflection;
using Engine.Assets;

namespace Engine.Scene;

/// <summary>Component classes, and those of data assets, by their short names, as files and scripts write them.</summary>
public static class ComponentTypes
{
    private static readonly HashSet<Assembly> Added = [typeof(Component).Assembly];

    /// <summary>All that the program is made of; the engine itself comes first.</summary>
    internal static IReadOnlyCollection<Assembly> Assemblies => Added;

    /// <summary>Adds all such classes of an assembly. Names must be unique over all of them.</summary>
    public static void Add(Assembly assembly)
    {
        if (Added.Add(assembly))
            Classes.Add(assembly);
    }

    public static Type? Find(string name) => Classes.ByName.GetValueOrDefault(name);

    /// <summary>Made when somebody first asks for a name: looking through the engine takes a twentieth of a small program's start.</summary>
    private static class Classes
    {
        public static readonly Dictionary<string, Type> ByName = [];

        static Classes() => Add(typeof(Component).Assembly);

        public static void Add(Assembly assembly)
        {
            foreach (Type type in assembly.GetTypes())
            {
                if ((typeof(Component).IsAssignableFrom(type) || typeof(DataAsset).IsAssignableFrom(type)) && !type.IsAbstract && !ByName.TryAdd(type.Name, type))
                    throw new ArgumentException($"{type} has the name of {ByName[type.Name]}: files couldn't tell them apart");
            }
        }
    }
}
