namespace Engine.Maths;

/// <summary>The way of one type to its numbers and back.</summary>
internal sealed class NumericType<T>(string[] parts, Func<T, Vector4> toNumbers, Func<Vector4, T> fromNumbers)
    : NumericType(parts, toNumbers, fromNumbers) where T : struct
{
    public override Vector4 ToNumbers(object value) => toNumbers((T)value);

    public override object FromNumbers(Vector4 numbers) => fromNumbers(numbers);
}
