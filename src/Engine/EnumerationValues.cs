using System.Collections.Concurrent;

namespace Engine;

/// <summary>The numbers that an enumeration may get from scripts and files.</summary>
/// <remarks>The engine's take only those with a name: whoever reads others later would fail. A game's say themselves what any other number means.</remarks>
public sealed class EnumerationValues
{
    private static readonly ConcurrentDictionary<Type, EnumerationValues> Known = [];

    private readonly HashSet<long> _values;

    /// <summary>The bits of an enumeration whose values can be combined; 0 for others.</summary>
    private readonly long _flags;
    private readonly bool _takesAll;

    private EnumerationValues(Type type)
    {
        _values = [.. Enum.GetValues(type).Cast<object>().Select(ToNumber)];
        _takesAll = type.Assembly != typeof(EnumerationValues).Assembly;
        _flags = type.IsDefined(typeof(FlagsAttribute), inherit: false) ? _values.Aggregate(0L, (all, value) => all | value) : 0;
    }

    public static EnumerationValues Of(Type type) => Known.GetOrAdd(type, type => new(type));

    public static EnumerationValues Of<T>() where T : struct, Enum => Cache<T>.Values;

    public bool Contain(long number) => _takesAll || _values.Contains(number) || _flags != 0 && (number & ~_flags) == 0;

    /// <summary>Reads a value from its name or its number.</summary>
    /// <exception cref="FormatException">The enumeration has no such value.</exception>
    public static object Read(Type type, string text)
        => Enum.TryParse(type, text, out object? value) && Of(type).Contain(ToNumber(value))
            ? value
            : throw new FormatException($"{type.Name} has no value {text}");

    private static long ToNumber(object value)
        => Enum.GetUnderlyingType(value.GetType()) == typeof(ulong) ? (long)Convert.ToUInt64(value) : Convert.ToInt64(value);

    private static class Cache<T> where T : struct, Enum
    {
        public static readonly EnumerationValues Values = new(typeof(T));
    }
}
