using Engine.Scene.Saving;

namespace Engine.UI.Canvases;

/// <summary>Fades, disables or lets pointers through everything on its object and below it.</summary>
[ForScripts]
public sealed class CanvasGroup : Behaviour
{
    private static List<UIComponent>? _spareList; // reused, so that groups can come and go in the frame loop

    /// <summary>1 shows the elements as they are, 0 hides them.</summary>
    [Saved]
    public float Alpha
    {
        get;
        set
        {
            if (field == value || float.IsNaN(value))
                return;
            field = value;
            Canvas.NoteOrderChange(Transform);
        }
    } = 1f;

    /// <summary>Whether controls can be used.</summary>
    [Saved]
    public bool Interactable
    {
        get;
        set
        {
            if (Fields.Change(ref field, value))
                Announce();
        }
    } = true;

    /// <summary>Whether pointers hit the elements.</summary>
    [Saved]
    public bool BlocksRaycasts { get; set; } = true;

    /// <summary>Whether groups above this one don't count for it.</summary>
    [Saved]
    public bool IgnoresParentGroups
    {
        get;
        set
        {
            if (Fields.Change(ref field, value))
                Announce();
        }
    }

    public override void OnEnable() => Announce();

    public override void OnDisable() => Announce();

    /// <summary>Whether no group on this object or above it switches its controls off.</summary>
    internal static bool AllowsInteraction(Transform element)
    {
        for (Transform? node = element; node is not null; node = node.Parent)
        {
            if (node.GameObject.GetComponent<CanvasGroup>() is not { IsActiveAndEnabled: true } group)
                continue;
            if (!group.Interactable)
                return false;
            if (group.IgnoresParentGroups)
                return true;
        }
        return true;
    }

    private void Announce()
    {
        if (!GameObject.IsInWorld)
            return;
        Canvas.NoteOrderChange(Transform);
        List<UIComponent> elements = _spareList ?? [];
        _spareList = null; // an element may lead to another group
        GameObject.GetComponentsInChildren(elements);
        foreach (UIComponent element in elements)
            element.OnCanvasGroupChanged();
        elements.Clear();
        _spareList = elements;
    }
}
