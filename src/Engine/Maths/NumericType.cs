namespace Engine.Maths;

/// <summary>A type whose values are up to four numbers. Scene files, records and clips know such types by this one list.</summary>
public abstract class NumericType
{
    private static readonly Dictionary<Type, NumericType> All = new()
    {
        [typeof(float)] = new NumericType<float>([], static value => new(value), static numbers => numbers.X),
        [typeof(int)] = new NumericType<int>([], static value => new(value), static numbers => (int)MathF.Round(numbers.X)),
        [typeof(bool)] = new NumericType<bool>([], static value => new(value ? 1f : 0f), static numbers => numbers.X >= 0.5f),
        [typeof(Vector2)] = new NumericType<Vector2>(["x", "y"], static value => new(value, 0f, 0f), static numbers => numbers.AsVector2()),
        [typeof(Vector3)] = new NumericType<Vector3>(["x", "y", "z"], static value => new(value, 0f), static numbers => numbers.AsVector3()),
        [typeof(Vector4)] = new NumericType<Vector4>(["x", "y", "z", "w"], static value => value, static numbers => numbers),
        [typeof(Quaternion)] = new NumericType<Quaternion>(
            ["x", "y", "z", "w"], static value => value.AsVector4(), static numbers => numbers.AsQuaternion()),
        [typeof(Color)] = new NumericType<Color>(["r", "g", "b", "a"], static value => value, static numbers => numbers),
        [typeof(Color32)] = new NumericType<Color32>( // 0 to 255
            ["r", "g", "b", "a"], static value => new(value.R, value.G, value.B, value.A), static numbers => (Color)(numbers / 255f)),
        [typeof(Rect)] = new NumericType<Rect>(
            ["x", "y", "width", "height"], static value => new(value.X, value.Y, value.Width, value.Height),
            static numbers => new(numbers.X, numbers.Y, numbers.Z, numbers.W)),
    };

    private protected NumericType(string[] parts, Delegate toNumbers, Delegate fromNumbers)
        => (Parts, Reader, Writer) = (parts, toNumbers, fromNumbers);

    /// <summary>The names of the numbers in files; none for a type that is a number itself.</summary>
    public string[] Parts { get; }

    /// <summary>Turns a value into its numbers, without boxing it.</summary>
    public Delegate Reader { get; }

    /// <summary>Makes a value of numbers.</summary>
    public Delegate Writer { get; }

    /// <summary>None when values of a type aren't made of numbers alone, or of more than four.</summary>
    public static NumericType? Of(Type type) => All.GetValueOrDefault(type);

    public abstract Vector4 ToNumbers(object value);

    public abstract object FromNumbers(Vector4 numbers);
}
