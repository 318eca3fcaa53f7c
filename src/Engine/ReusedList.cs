using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>For lists that are filled again and again.</summary>
public static class ReusedList
{
    /// <summary>Bytes that a list may keep whatever it holds, so that usual changes cost no new memory.</summary>
    private const int KeptBytes = 1 << 21;

    /// <summary>Gives back memory that a list took for unusually much, once it holds less than a quarter of that.</summary>
    public static void GiveBackRoom<T>(this List<T> list)
    {
        if (HasMuchRoom<T>(list.Capacity, list.Count))
            list.Capacity = list.Count;
    }

    internal static bool HasMuchRoom<T>(int capacity, int count) => capacity > KeptBytes / Unsafe.SizeOf<T>() && count < capacity / 4;
}
