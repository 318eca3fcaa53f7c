namespace Client.Lua;

/// <summary>
/// A function that scripts can call: a static method that reads its arguments from the stack of the calling Lua thread,
/// pushes its results and returns their count.
/// </summary>
/// <remarks>It may throw: whatever leaves it reaches the script as a Lua error with a traceback.</remarks>
public delegate int LuaCFunction(nint L);
