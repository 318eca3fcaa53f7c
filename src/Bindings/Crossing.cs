using Client.Lua;
using Engine.UI.Events;

namespace Bindings;

/// <summary>Conversions that only generated wrappers need.</summary>
internal static class Crossing
{
    /// <summary>Pushes an event of a component, which ends what scripts add to it.</summary>
    public static int PushEvent(nint L, UIEventBase? happened, Component owner)
    {
        happened?.Owner = owner;
        return LuaHelper.PushObject(L, happened);
    }

    /// <summary>Pushes an object under the class that a text at an index names, else under its own.</summary>
    public static void PushResult(nint L, object? result, int index)
    {
        if (ArgumentKind.IsText(L, index))
            LuaHelper.PushObject(L, result, LuaNativeApi.ToString(L, index)!);
        else
            LuaHelper.PushObject(L, result);
    }
}
