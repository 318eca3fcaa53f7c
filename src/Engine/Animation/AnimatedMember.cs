using System.Collections.Concurrent;
using System.Linq.Expressions;
using System.Reflection;

namespace Engine.Animation;

/// <summary>Reads and writes a member of a component as up to four numbers, so that clips can drive it by its name.</summary>
internal sealed class AnimatedMember
{
    private static readonly ConcurrentDictionary<(Type, string), AnimatedMember?> Members = new();

    private AnimatedMember(Func<Component, Vector4> read, Action<Component, Vector4> write)
    {
        Read = read;
        Write = write;
    }

    public Func<Component, Vector4> Read { get; }

    public Action<Component, Vector4> Write { get; }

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
        if (member is null
            || typeof(AnimatedMember).GetMethod("ToVector", BindingFlags.Static | BindingFlags.NonPublic, [member.Type]) is not { } toVector
            || typeof(AnimatedMember).GetMethod($"To{member.Type.Name}", BindingFlags.Static | BindingFlags.NonPublic) is not { } fromVector)
            return null;
        return new(
            Expression.Lambda<Func<Component, Vector4>>(Expression.Call(toVector, member), target).Compile(),
            Expression.Lambda<Action<Component, Vector4>>(Expression.Assign(member, Expression.Call(fromVector, value)), target, value).Compile());
    }

    // The kinds of values; found by name and type.
    private static Vector4 ToVector(float value) => new(value);

    private static Vector4 ToVector(int value) => new(value);

    private static Vector4 ToVector(bool value) => new(value ? 1f : 0f);

    private static Vector4 ToVector(Vector2 value) => new(value, 0f, 0f);

    private static Vector4 ToVector(Vector3 value) => new(value, 0f);

    private static Vector4 ToVector(Vector4 value) => value;

    private static Vector4 ToVector(Color value) => value;

    private static Vector4 ToVector(Quaternion value) => value.AsVector4();

    private static float ToSingle(Vector4 value) => value.X;

    private static int ToInt32(Vector4 value) => (int)MathF.Round(value.X);

    private static bool ToBoolean(Vector4 value) => value.X >= 0.5f;

    private static Vector2 ToVector2(Vector4 value) => new(value.X, value.Y);

    private static Vector3 ToVector3(Vector4 value) => value.AsVector3();

    private static Vector4 ToVector4(Vector4 value) => value;

    private static Color ToColor(Vector4 value) => value;

    private static Quaternion ToQuaternion(Vector4 value) => value.AsQuaternion();
}
