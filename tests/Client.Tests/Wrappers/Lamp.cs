using Engine.Samples;

namespace Client.Tests.Wrappers;

/// <summary>A class as the client has them: scripts see further methods of one name as Move_2, Move_3.</summary>
[ForScripts]
public class Lamp
{
    /// <summary>The scripts may choose another class for what they get.</summary>
    public static Lamp Shared { get; } = new Torch();

    public event Action<int>? Changed;

    public LampState State { get; set; }

    /// <summary>Names a number; a script that can't gives none.</summary>
    public Func<int, string?>? Namer { get; set; }

    public string Move(int x, int y) => $"cell {x} {y}";

    public string Move(Vector3 point) => $"point {point.X}";

    public int Sum(params int[] numbers) => numbers.Sum();

    public float Longest(params ReadOnlySpan<Vector3> points)
    {
        float longest = 0f;
        foreach (Vector3 point in points)
            longest = Math.Max(longest, point.Length());
        return longest;
    }

    public bool Double(ref int number)
    {
        number *= 2;
        return number > 10;
    }

    public static Lamp Find(string name) => Shared;

    public string[][] Table(int[][] rows) => [.. rows.Select(row => row.Select(number => $"<{number}>").ToArray())];

    public string Change(int number)
    {
        Changed?.Invoke(number);
        return Namer?.Invoke(number) ?? "nameless";
    }

    [NotForScripts]
    public Type Hidden() => GetType();
}
