namespace Bindings.Wrappers;

/// <summary>A component finds the others of its object by name, as the object does.</summary>
internal static partial class ComponentWrap
{
    public static int GetComponent(nint L) => SceneObjectWrap.GetComponent(L);

    public static int GetComponentInChildren(nint L) => SceneObjectWrap.GetComponentInChildren(L);

    public static int GetComponentInParent(nint L) => SceneObjectWrap.GetComponentInParent(L);

    public static int GetComponents(nint L) => SceneObjectWrap.GetComponents(L);

    public static int GetComponentsInChildren(nint L) => SceneObjectWrap.GetComponentsInChildren(L);

    public static int GetComponentsInParent(nint L) => SceneObjectWrap.GetComponentsInParent(L);
}
