namespace Engine.UI;

/// <summary>The base of everything that takes part in the user interface, with the calls its layout makes.</summary>
[ForScripts]
[Requires(typeof(RectTransform))]
public abstract class UIComponent : ScriptComponent
{
    public RectTransform RectTransform => field ??= (RectTransform)Transform;

    /// <summary>Whether the component takes part; classes may ask for more than being enabled on an active object.</summary>
    public virtual bool IsActive => IsActiveAndEnabled;

    /// <summary>Runs when the rectangle's size or pivot has changed.</summary>
    public virtual void OnRectChanged() { }

    /// <summary>Runs when this object or one above it got another parent, so that the canvas may be another one.</summary>
    public virtual void OnHierarchyChanged() { }

    /// <summary>Runs when a child came, went, was switched on or off, or changed its place in the order.</summary>
    public virtual void OnChildrenChanged() { }

    /// <summary>Runs after an animation has set fields of this component.</summary>
    public virtual void OnAnimationApplied() { }
}
