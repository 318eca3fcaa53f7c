#pragma warning disable IDE0130 // the compiler looks for it there
namespace System.Runtime.CompilerServices;

/// <summary>The compiler wants it for records, and the library that generators are built for lacks it.</summary>
internal static class IsExternalInit;
