using Client.Lua;

namespace Bindings.Wrappers;

/// <summary>Components by the names of their classes.</summary>
internal static partial class SceneObjectWrap
{
    public static int GetComponent(nint L) => ComponentsByName.GetComponent(L, Receiver(L));

    public static int AddComponent(nint L) => ComponentsByName.AddComponent(L, Receiver(L));

    public static int GetComponentInChildren(nint L) => ComponentsByName.GetComponentInChildren(L, Receiver(L));

    public static int GetComponentInParent(nint L) => ComponentsByName.GetComponentInParent(L, Receiver(L));

    public static int GetComponents(nint L) => ComponentsByName.GetComponents(L, Receiver(L));

    public static int GetComponentsInChildren(nint L) => ComponentsByName.GetComponentsInChildren(L, Receiver(L));

    public static int GetComponentsInParent(nint L) => ComponentsByName.GetComponentsInParent(L, Receiver(L));

    private static GameObject Receiver(nint L) => LuaArgument.Object<GameObject>(L, 1);
}
