/*
 * Gives the inherited scroll view members a second, lower-case set of names for scripts. Every
 * property forwards both its getter and its setter and stores nothing, so both names reach the
 * same value.
 */
using Engine.UI;
using Engine.UI.Controls;
using Engine.UI.Events;

namespace Client.UI.Lists;

/// <summary>The members of every scroll view, under the names that the scripts of lists use.</summary>
public abstract partial class LoopScrollRect
{
    /// <summary>
    /// The cells are its children: child i shows row _firstIndex + i. RefillCells does nothing
    /// while it is missing.
    /// </summary>
    public RectTransform? content { get => Content; set => Content = value; }

    public RectTransform? viewport { get => Viewport; set => Viewport = value; }

    /// <summary>
    /// Doesn't turn the list, whose direction comes from ListAxis.
    /// </summary>
    public bool horizontal { get => Horizontal; set => Horizontal = value; }

    public bool vertical { get => Vertical; set => Vertical = value; }

    /// <summary>
    /// The only name here that differs from its target by more than the first letter.
    /// </summary>
    public ScrollMovement movementType { get => Movement; set => Movement = value; }

    public float elasticity { get => Elasticity; set => Elasticity = value; }

    public bool inertia { get => Inertia; set => Inertia = value; }

    public float decelerationRate { get => DecelerationRate; set => DecelerationRate = value; }

    public float scrollSensitivity { get => ScrollSensitivity; set => ScrollSensitivity = value; }

    public Scrollbar? horizontalScrollbar { get => HorizontalScrollbar; set => HorizontalScrollbar = value; }

    public Scrollbar? verticalScrollbar { get => VerticalScrollbar; set => VerticalScrollbar = value; }

    public ScrollbarVisibility horizontalScrollbarVisibility { get => HorizontalScrollbarVisibility; set => HorizontalScrollbarVisibility = value; }

    public ScrollbarVisibility verticalScrollbarVisibility { get => VerticalScrollbarVisibility; set => VerticalScrollbarVisibility = value; }

    public float horizontalScrollbarSpacing { get => HorizontalScrollbarSpacing; set => HorizontalScrollbarSpacing = value; }

    public float verticalScrollbarSpacing { get => VerticalScrollbarSpacing; set => VerticalScrollbarSpacing = value; }

    public UIEvent<Vector2> onValueChanged { get => OnValueChanged; set => OnValueChanged = value; }

    /// <summary>
    /// A struct comes back, so to change one component, assign a whole vector.
    /// </summary>
    public Vector2 velocity { get => Velocity; set => Velocity = value; }

    public Vector2 normalizedPosition { get => NormalizedPosition; set => NormalizedPosition = value; }

    public float horizontalNormalizedPosition { get => HorizontalNormalizedPosition; set => HorizontalNormalizedPosition = value; }

    /// <summary>
    /// In a vertical list, SetNormalizedPosition estimates from the mean row: 100 rows of 50 in a
    /// view of 500 hide 4500, so 0.2 means 900 passed.
    /// </summary>
    public float verticalNormalizedPosition { get => VerticalNormalizedPosition; set => VerticalNormalizedPosition = value; }
}
