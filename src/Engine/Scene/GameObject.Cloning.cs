using Engine.Scene.Saving;

namespace Engine.Scene;

public sealed partial class GameObject
{
    /// <summary>Copies this object, or template, with everything below it, under a parent or to the top of the scene.</summary>
    /// <remarks>The copy keeps the placement relative to its parent. Its components have been created when this returns.</remarks>
    public GameObject Clone(Transform? parent = null)
    {
        GameObject copy = Build();
        copy.EnterWorld(parent);
        return copy;
    }

    /// <summary>Copies this object to a place in the world.</summary>
    public GameObject Clone(Vector3 position, Quaternion rotation, Transform? parent = null)
    {
        GameObject copy = Build();
        copy._transform.LocalPosition = parent is null ? position : parent.InverseTransformPoint(position);
        copy._transform.LocalRotation = parent is null ? rotation : Quaternion.Inverse(parent.Rotation) * rotation;
        copy.EnterWorld(parent);
        return copy;
    }

    /// <summary>Copies the tree outside the scene, so that all fields and references are set before anything runs.</summary>
    internal GameObject Build()
    {
        CloneMap map = new();
        GameObject copy = BuildTree(map);
        foreach ((EngineObject source, EngineObject clone) in map.Pairs)
        {
            if (source is Component)
                SavedType.Of(source.GetType()).Copy(source, clone, map);
        }
        return copy;
    }

    private GameObject BuildTree(CloneMap map)
    {
        GameObject copy = CreateTemplate(Name, ActiveSelf);
        copy.Layer = Layer;
        copy.Tag = Tag;
        copy.IsStatic = IsStatic;
        map.Add(this, copy);
        foreach (Component component in Components)
        {
            if (!component.IsThere)
                continue;
            Type type = component.GetType();
            map.Add(component, type == typeof(Transform) ? copy._transform : copy.AttachAlone(type));
        }
        foreach (Transform child in _transform.Children)
        {
            if (Holds(child) && !child.GameObject.IsTransient)
                copy._transform.AdoptBuilt(child.GameObject.BuildTree(map)._transform);
        }
        return copy;
    }
}
