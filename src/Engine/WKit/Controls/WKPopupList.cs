/*
 * Holds one chosen text and, on a click, builds a temporary child panel with a row for each item.
 * Open lays out the rows; clicking one closes the panel and sets Index, which leads through Value
 * to the label and to Changed. The panel's reference is the state that tells open from closed, so
 * opening and closing go through Open and Close. While the list is open, OnFrame closes it once
 * the selection leaves this object's branch.
 */
using Engine.Collisions;
using Engine.Rendering.Textures;
using Engine.Scene.Saving;
using Engine.UI.Events;
using Engine.WKit.Events;
using Engine.WKit.Panels;
using Engine.WKit.Widgets;

namespace Engine.WKit.Controls;

/// <summary>Shows one text of a list; a click opens the list to choose another.</summary>
[ForScripts]
[Requires(typeof(WKListener))]
public sealed class WKPopupList : ScriptComponent, IMove
{
    private GameObject? _list; // while it is open

    /// <summary>The list whose <see cref="Changed"/> is running.</summary>
    public static WKPopupList? Current => Sender<WKPopupList>.Current;

    /// <summary>
    /// Read when the list opens: a change made while it is open shows in the rows only at the next
    /// opening, but a click looks its text up in the current items.
    /// </summary>
    [Saved]
    public List<string> Items { get; set; } = [];

    /// <summary>The chosen text.</summary>
    [Saved]
    public string Value
    {
        get;
        set
        {
            // Null counts as an empty text, and a text that isn't among the items is accepted. The
            // label is written before Changed runs, and also while the component is inactive, when
            // Changed stays silent.
            if (!Fields.Change(ref field, value ?? ""))
                return;
            ShowValue();
            if (IsActiveAndEnabled)
                Sender<WKPopupList>.Raise(this, Changed.Invoke);
        }
    } = "";

    /// <summary>The place of the chosen text in the list; -1 when it isn't there.</summary>
    public int Index
    {
        // Equal texts share the first place: with A, B, A, choosing the third gives 0.
        get => Items.IndexOf(Value);
        set
        {
            // Numbers outside the list are ignored, so arrow keys stop at both ends. From -1, a
            // step right chooses the first item and a step left does nothing.
            if (value >= 0 && value < Items.Count)
                Value = Items[value];
        }
    }

    /// <summary>Shows the chosen text, and lends the list its letters.</summary>
    [Saved]
    public WKLabel? Label { get => field.IfExists(); set; }

    [Saved]
    public Color BackgroundColor { get; set; } = new(0.15f, 0.17f, 0.22f);

    /// <summary>Behind the text under the pointer, and behind the chosen one.</summary>
    [Saved]
    public Color HighlightColor { get; set; } = new(0.3f, 0.42f, 0.6f);

    [Saved]
    public UIEvent Changed { get; set; } = new();

    public bool IsOpen => _list.Exists();

    /// <summary>
    /// Setting Label writes nothing to it, so a label assigned after Value gets its text here.
    /// </summary>
    public override void OnStart() => ShowValue();

    public override void OnDisable() => Close();

    public void OnClick()
    {
        if (IsOpen)
            Close();
        else if (IsActiveAndEnabled)
            Open();
    }

    /// <summary>Puts the list away without a choice.</summary>
    public void Close()
    {
        _list?.Destroy();
        _list = null;
    }

    /// <summary>Left and right choose the text before or after, the other arrow keys lead to the neighbours.</summary>
    public void OnMove(AxisEventData data)
    {
        if (data.MoveVector.X == 0f || IsOpen)
            GetComponent<WKListener>()!.SelectNext(data);
        else
            Index += MathF.Sign(data.MoveVector.X);
    }

    public override void OnFrame()
    {
        // A press beside the list selects something else.
        if (IsOpen && EventSystem.Current is { } events && events.SelectedObject?.Transform.IsChildOf(Transform) != true)
            Close();
    }

    private void ShowValue() => Label?.Text = Value;

    private void Open()
    {
        if (Label is not { } label || GetComponent<WKWidget>() is not { } frame || Items.Count == 0)
            return;
        _list = WKTools.AddChild(GameObject);
        _list.IsTransient = true;
        WKPanel panel = _list.AddComponent<WKPanel>();
        panel.Depth = WKitSystem.Current.TopDepth + 1;
        Rect area = frame.LocalRect, seen = panel.LocalRect.Intersect(ClipEdges.Of(panel).Rect);
        // With a frame from -15 to 15, a visible range from -100 to 200 and five items, height is
        // 150, below 85 and above 185: the list opens upwards with its top at 165. It opens
        // downwards when it fits there or when there is no more room above.
        float height = area.Height * Items.Count, below = area.YMin - seen.YMin, above = seen.YMax - area.YMax;
        bool opensUp = height > below && above > below;
        float shown = MathF.Min(height, opensUp ? above : below), top = opensUp ? area.YMax + shown : area.YMin;
        if (shown < height)
        {
            (panel.Clipping, panel.ClipSoftness) = (WKClipping.Soft, Vector2.Zero);
            // The region is given by its centre, hence half the shown height below the top.
            panel.BaseClipRegion = new(area.Center.X, top - shown / 2f, area.Width, shown);
            _list.AddComponent<WKScrollView>();
        }
        for (int i = 0; i < Items.Count; i++)
            AddItem(i, new(area.XMin, top - area.Height * (i + 1), area.Width, area.Height), label);
    }

    private void AddItem(int index, Rect area, WKLabel model)
    {
        WKTexture back = WKTools.AddWidget<WKTexture>(_list!);
        back.Texture = Texture2D.White;
        back.SetRect(area.X, area.Y, area.Width, area.Height);
        back.GameObject.AddComponent<BoxCollider>().Size = new(area.Size, 0f);
        PopupItem item = back.GameObject.AddComponent<PopupItem>();
        (item.List, item.Index) = (this, index);
        // Needs List and Index set first; it gives the row its starting colour, so the chosen one
        // is highlighted from the beginning.
        item.OnHover(isOver: false);

        WKLabel text = WKTools.AddWidget<WKLabel>(back.GameObject);
        (text.Font, text.FontSize, text.FontStyle, text.Alignment, text.Color) = (model.Font, model.FontSize, model.FontStyle, model.Alignment, model.Color);
        text.Depth = back.Depth + 1;
        (text.Width, text.Height, text.Text) = (model.Width, model.Height, Items[index]);
        text.Transform.LocalPosition = model.Transform.LocalPosition;
    }

    [Requires(typeof(WKListener))]
    private sealed class PopupItem : ScriptComponent, ISelect, IDeselect
    {
        public WKPopupList? List;
        public int Index;

        public void OnHover(bool isOver)
        {
            if (List.Exists())
                GetComponent<WKTexture>()!.Color = isOver || List.Index == Index ? List.HighlightColor : List.BackgroundColor;
        }

        public void OnSelect(BaseEventData data) => OnHover(isOver: true);

        public void OnDeselect(BaseEventData data) => OnHover(isOver: false);

        public void OnClick()
        {
            if (!List.Exists())
                return;
            // The selection leaves the row before the row is destroyed, and the list is closed
            // before Index raises Changed, so handlers find IsOpen false. Clicking the text
            // already chosen only closes the list.
            EventSystem.Current?.Select(List.GameObject);
            List.Close();
            List.Index = Index;
        }
    }
}
