using Client.Lua;

namespace Bindings.Wrappers;

/// <summary>A component finds the others of its object by name, as the object does.</summary>
internal static partial class ComponentWrap
{
    public static int GetComponent(nint L) => ComponentsByName.GetComponent(L, Owner(L));

    public static int GetComponentInChildren(nint L) => ComponentsByName.GetComponentInChildren(L, Owner(L));

    public static int GetComponentInParent(nint L) => ComponentsByName.GetComponentInParent(L, Owner(L));

    public static int GetComponents(nint L) => ComponentsByName.GetComponents(L, Owner(L));

    public static int GetComponentsInChildren(nint L) => ComponentsByName.GetComponentsInChildren(L, Owner(L));

    public static int GetComponentsInParent(nint L) => ComponentsByName.GetComponentsInParent(L, Owner(L));

    private static GameObject Owner(nint L) => LuaArgument.Object<Component>(L, 1).GameObject;
}
