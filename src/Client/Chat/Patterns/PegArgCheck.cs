using System.Diagnostics.CodeAnalysis;

namespace Client.Chat.Patterns;

/// <summary>Checks arguments. Their messages name a parameter by its number, from 1.</summary>
public static class PegArgCheck
{
    public static void NotNull([NotNull] object? value, int parameter)
    {
        if (value is null)
            throw Bad(parameter, " (must not be null)");
    }

    public static void NotEmpty(Array array, int parameter)
    {
        if (array.Length == 0)
            throw Bad(parameter, " (must not be empty)");
    }

    public static void NoNullItems(object?[] array, int parameter)
    {
        int index = Array.IndexOf(array, null);
        if (index >= 0)
            throw Bad(parameter, $" at index {index} (any item must not be null)");
    }

    public static void GreaterThanZero(int value, int parameter)
    {
        if (value < 1)
            throw Bad(parameter, " (must be greater then zero)");
    }

    public static void NotNegative(int value, int parameter)
    {
        if (value < 0)
            throw Bad(parameter, " (must not be less then zero)");
    }

    public static void NotLessThan(int value, int parameter, int other, int otherParameter)
    {
        if (value < other)
            throw Bad(parameter, $" (must not be less then param #{otherParameter})");
    }

    private static PegArgumentException Bad(int parameter, string rest) => new($"bad param #{parameter}{rest}");
}
