namespace Bindings;

/// <summary>The numbers that an enumeration has names for.</summary>
internal static class EnumerationValues<T> where T : struct, Enum
{
    private static readonly HashSet<int> Values = [.. Enum.GetValues<T>().Select(value => (int)Convert.ToInt64(value))];

    /// <summary>The bits of an enumeration whose values can be combined; 0 for others.</summary>
    private static readonly int Flags = typeof(T).IsDefined(typeof(FlagsAttribute), inherit: false) ? Values.Aggregate(0, (all, value) => all | value) : 0;

    public static bool Contain(int number) => Values.Contains(number) || Flags != 0 && (number & ~Flags) == 0;
}
