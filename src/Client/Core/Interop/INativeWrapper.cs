namespace Client.Core.Interop;

/// <summary>An object that stands for a native one.</summary>
public interface INativeWrapper
{
    nint GetNativePointer();
}
