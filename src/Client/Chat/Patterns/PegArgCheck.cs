/*
 * Guards the factory methods of the patterns: each check returns its argument, so that it can
 * stand inside a constructor call, or throws a PegArgumentException. Checks on an array nest, with
 * the one for null innermost, because the others already use the array.
 */
using System.Diagnostics.CodeAnalysis;

namespace Client.Chat.Patterns;

/// <summary>Checks arguments and gives them back. Its messages name a parameter by its number, from 1.</summary>
public static class PegArgCheck
{
    /// <summary>
    /// The attribute tells the compiler that the argument isn't null once this returns.
    /// </summary>
    public static T NotNull<T>([NotNull] T? value, int parameter) where T : class => value ?? throw Bad(parameter, " (must not be null)");

    public static T[] NotEmpty<T>(T[] array, int parameter) => array.Length > 0 ? array : throw Bad(parameter, " (must not be empty)");

    /// <summary>
    /// IndexOf finds the first null, or gives -1. If the second item of parameter 1 is null, the
    /// message begins "bad param #1 at index 1".
    /// </summary>
    public static T[] NoNullItems<T>(T[] array, int parameter) where T : class?
        => Array.IndexOf(array, null) is >= 0 and int index ? throw Bad(parameter, $" at index {index} (any item must not be null)") : array;

    public static int GreaterThanZero(int value, int parameter) => value > 0 ? value : throw Bad(parameter, " (must be greater then zero)");

    public static int NotNegative(int value, int parameter) => value >= 0 ? value : throw Bad(parameter, " (must not be less then zero)");

    /// <summary>
    /// Equal values pass, so a range may hold a single number.
    /// </summary>
    public static int NotLessThan(int value, int parameter, int other, int otherParameter)
        => value >= other ? value : throw Bad(parameter, $" (must not be less then param #{otherParameter})");

    private static PegArgumentException Bad(int parameter, string rest) => new($"bad param #{parameter}{rest}");
}
