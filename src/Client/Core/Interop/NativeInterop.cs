namespace Client.Core.Interop;

public static class NativeInterop
{
    /// <summary>The native pointer that an object stands for; 0 for none.</summary>
    public static nint Unwrap(object? wrapper) => wrapper switch
    {
        null => 0,
        INativeWrapper native => native.GetNativePointer(),
        _ => throw new ArgumentException("Object must wrap native type"),
    };
}
