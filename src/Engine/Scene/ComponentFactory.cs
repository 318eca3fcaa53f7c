/*
 * Compiles a call of a class's parameterless constructor on the first request and keeps the
 * delegate, so that later requests only look it up and invoke it.
 */
using System.Collections.Concurrent;
using System.Linq.Expressions;

namespace Engine.Scene;

/// <summary>Makes components by class without the cost of reflection.</summary>
internal static class ComponentFactory
{
    private static readonly ConcurrentDictionary<Type, Func<Component>> Constructors = new();

    public static Component Create(Type type) => Constructors.GetOrAdd(type, Compile)();

    private static Func<Component> Compile(Type type)
        => Expression.Lambda<Func<Component>>(Expression.New(type)).Compile();
}
