namespace Engine.Scene;

public sealed partial class GameObject
{
    /// <summary>The way to this object from the top of the scene, such as "/Room/Door".</summary>
    public string ScenePath => (Transform.Parent?.GameObject.ScenePath ?? "") + "/" + Name;

    /// <summary>Finds an active object anywhere by its exact name, or by a path from the top such as "/Room/Door".</summary>
    public static GameObject? Find(string name) => World.Current.Search.ByName(name);

    /// <summary>The first active object with a tag; none when missing.</summary>
    public static GameObject? FindWithTag(string tag) => World.Current.Search.First(tag, static (candidate, tag) => candidate.CompareTag(tag));

    public static GameObject[] FindAllWithTag(string tag)
        => [.. FindAll<Transform>().Select(node => node.GameObject).Where(candidate => candidate.CompareTag(tag))];

    /// <summary>The first active component of a class in the scene, or none.</summary>
    [NotForScripts]
    public static T? FindAny<T>() where T : class
    {
        foreach (Transform root in World.Current.Roots)
        {
            if (root.Exists() && root.GameObject.GetComponentInChildren<T>() is { } found)
                return found;
        }
        return null;
    }

    /// <summary>All active components of a class in the scene, in the order of the tree.</summary>
    [NotForScripts]
    public static T[] FindAll<T>() where T : class
    {
        List<T> found = [];
        foreach (Transform root in World.Current.Roots)
            root.IfExists()?.GameObject.GetComponentsInChildren(found);
        return [.. found];
    }

    public bool CompareTag(string tag) => Tag == tag;

    /// <summary>Calls a public method by name on every component that has one; missing ones are no error.</summary>
    public void SendMessage(string method, object? argument = null)
    {
        foreach (Component component in Components.ToArray()) // a receiver may add and remove some
        {
            if (component.IsThere)
                Messages.Send(component, method, argument);
        }
    }
}
