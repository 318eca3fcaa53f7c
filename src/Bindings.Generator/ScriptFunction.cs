namespace Bindings.Generator;

/// <summary>A function for scripts, as text: equal ones aren't written again.</summary>
/// <param name="Class">The full name of the class that has the method.</param>
/// <param name="Name">The name for scripts.</param>
/// <param name="Target">What scripts call: the method itself, or the one that is written for it.</param>
/// <param name="Code">The method that is written; empty when the other needs none.</param>
internal sealed record ScriptFunction(string Class, string Name, string Target, string Code);
