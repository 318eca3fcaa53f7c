using Engine.Audio;
using Engine.WKit.Panels;
using Engine.WKit.Widgets;

namespace Engine.WKit;

/// <summary>What builders of toolkit screens need again and again.</summary>
[ForScripts]
public static class WKTools
{
    /// <summary>Hangs a copy of a template, or an empty object, under a parent: at its place, neither turned nor scaled, on its layer.</summary>
    public static GameObject AddChild(GameObject parent, GameObject? template = null)
    {
        GameObject child = template?.Clone(parent.Transform) ?? new GameObject("object");
        child.Transform.SetParent(parent.Transform, keepWorldPlacement: false);
        child.Transform.LocalPosition = default;
        child.Transform.LocalRotation = Quaternion.Identity;
        child.Transform.LocalScale = Vector3.One;
        MoveToLayer(child.Transform, child.Layer, parent.Layer);
        return child;
    }

    /// <summary>Adds a widget as a child, above all that are there.</summary>
    public static T AddWidget<T>(GameObject parent) where T : WKWidget => (T)AddWidget(parent, typeof(T));

    /// <inheritdoc cref="AddWidget{T}"/>
    public static WKWidget AddWidget(GameObject parent, Type type)
    {
        WidgetDepths depths = WidgetDepths.Below(parent);
        WKWidget widget = (WKWidget)AddChild(parent).AddComponent(type);
        widget.Depth = depths.Next;
        widget.Name = type.Name;
        depths.Add(parent, widget);
        return widget;
    }

    /// <summary>One above the highest depth of the widgets on an object and below it; 0 when there are none.</summary>
    public static int NextDepth(GameObject target) => WidgetDepths.Below(target).Next;

    /// <summary>Switches an object on or off, with everything below it.</summary>
    public static void SetActive(GameObject? target, bool isActive) => target.IfExists()?.SetActive(isActive);

    /// <summary>Whether a component is enabled on an object that is active in the scene.</summary>
    public static bool IsActive(Component? component) => component is { IsActiveAndEnabled: true };

    /// <summary>The box around all widgets of a tree in the space of an object; an empty one at its origin when there are none.</summary>
    /// <param name="includeChildren">Whether widgets below the content's own object count.</param>
    public static Bounds RelativeBounds(
        Transform relativeTo, Transform content, BoundsScope scope = BoundsScope.ActiveInHierarchy, bool includeChildren = true)
    {
        Bounds? box = null;
        Enclose(content, relativeTo.WorldToLocal, scope, includeChildren, isTop: true, ref box);
        return box ?? default;
    }

    public static void Destroy(EngineObject? target) => target?.Destroy();

    /// <summary>Plays a sound of the interface once; nobody needs to be there to hear it from a place.</summary>
    public static void PlaySound(AudioClip? clip, float volume = 1f, float pitch = 1f)
    {
        if (!clip.Exists() || pitch <= 0f)
            return;
        AudioSource source = new GameObject("interface sound").AddComponent<AudioSource>();
        (source.Clip, source.Volume, source.Pitch) = (clip, volume, pitch);
        source.Play();
        source.GameObject.Destroy(clip.Length / pitch);
    }

    /// <summary>Takes along what shares the layer; other things, such as models with a camera of their own, stay on theirs.</summary>
    private static void MoveToLayer(Transform node, int from, int to)
    {
        if (node.GameObject.Layer == from)
            node.GameObject.Layer = to;
        foreach (Transform child in node.Children)
            MoveToLayer(child, from, to);
    }

    private static void Enclose(Transform node, in Matrix4x4 worldToSpace, BoundsScope scope, bool includeChildren, bool isTop, ref Bounds? box)
    {
        GameObject owner = node.GameObject;
        if (!(scope == BoundsScope.ActiveSelf ? isTop || owner.ActiveSelf : owner.ActiveInHierarchy) || owner.GetComponent<UINoBounds>() is not null)
            return;
        if (!isTop && owner.GetComponent<WKPanel>() is { HasClipping: true } panel)
        {
            Add(panel.LocalRect, node, worldToSpace, ref box); // nothing of it is seen beyond its region
            return;
        }
        List<Component> components = owner.Components;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is WKWidget widget && widget.Exists())
                Add(widget.LocalRect, node, worldToSpace, ref box);
            if (components[i] is IMeasuredContents { ContentRect: { } contents })
            {
                Add(contents, node, worldToSpace, ref box);
                includeChildren = false;
            }
        }
        if (!includeChildren)
            return;
        foreach (Transform child in node.Children)
            Enclose(child, worldToSpace, scope, includeChildren, isTop: false, ref box);
    }

    private static void Add(Rect area, Transform owner, in Matrix4x4 worldToSpace, ref Bounds? box)
    {
        Bounds bounds = new Bounds(new(area.Center, 0f), new(area.Size, 0f)).Transform(owner.LocalToWorld * worldToSpace);
        if (box is { } other)
            bounds.Encapsulate(other);
        box = bounds;
    }
}
