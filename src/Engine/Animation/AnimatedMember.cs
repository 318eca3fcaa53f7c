using System.Collections.Concurrent;
using System.Linq.Expressions;

namespace Engine.Animation;

/// <summary>Reads and writes a member of a component as up to four numbers, so that clips can drive it by its name.</summary>
public sealed record AnimatedMember(Func<Component, Vector4> Read, Action<Component, Vector4> Write)
{
    private static readonly ConcurrentDictionary<(Type, string), AnimatedMember?> Members = new();

    /// <summary>None when the class has no such member, or one that isn't made of numbers.</summary>
    public static AnimatedMember? Find(Type component, string name)
        => Members.GetOrAdd((component, name), static key => Compile(key.Item1, key.Item2));

    private static AnimatedMember? Compile(Type component, string name)
    {
        ParameterExpression target = Expression.Parameter(typeof(Component)), value = Expression.Parameter(typeof(Vector4));
        UnaryExpression owner = Expression.Convert(target, component);
        MemberExpression? member = component.GetField(name) is { } field ? Expression.Field(owner, field)
            : component.GetProperty(name) is { CanRead: true, CanWrite: true } property ? Expression.Property(owner, property)
            : null;
        if (member is null || NumericType.Of(member.Type) is not { } type)
            return null;
        return new(
            Expression.Lambda<Func<Component, Vector4>>(Expression.Invoke(Expression.Constant(type.Reader), member), target).Compile(),
            Expression.Lambda<Action<Component, Vector4>>(
                Expression.Assign(member, Expression.Invoke(Expression.Constant(type.Writer), value)), target, value).Compile());
    }
}
