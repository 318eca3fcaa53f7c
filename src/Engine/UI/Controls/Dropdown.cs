using Engine.Scene.Saving;
using Engine.UI.Canvases;
using Engine.UI.Elements;
using Engine.UI.Events;

namespace Engine.UI.Controls;

/// <summary>Shows one of several choices, and all of them in a list when it is clicked.</summary>
[ForScripts]
public class Dropdown : Selectable, IPointerClick, ISubmit, ICancel
{
    /// <summary>Above everything that panels use.</summary>
    private const int ListOrder = 30000;

    private GameObject? _list, _blocker;
    private int _value;

    /// <summary>The list, switched off. Below it lies one item with a <see cref="Toggle"/>, of which a copy is made for each choice.</summary>
    [Saved]
    public RectTransform? Template { get; set; }

    /// <summary>Shows the chosen text.</summary>
    [Saved]
    public Text? CaptionText { get; set; }

    [Saved]
    public Image? CaptionImage { get; set; }

    /// <summary>The text in the template's item.</summary>
    [Saved]
    public Text? ItemText { get; set; }

    [Saved]
    public Image? ItemImage { get; set; }

    /// <summary>After changing the list itself call <see cref="RefreshShownValue"/>.</summary>
    [Saved]
    public List<DropdownOption> Options
    {
        get;
        set
        {
            field = value ?? [];
            RefreshShownValue();
        }
    } = [];

    /// <summary>The index of the choice.</summary>
    [Saved]
    public int Value
    {
        get => _value;
        set
        {
            if (!Fields.Change(ref _value, Math.Clamp(value, 0, Math.Max(Options.Count - 1, 0))))
                return;
            RefreshShownValue();
            if (IsInWorld)
                OnValueChanged.Invoke(_value);
        }
    }

    [Saved]
    public UIEvent<int> OnValueChanged { get; set; } = new();

    public bool IsOpen => _list.Exists();

    public void AddOptions(IEnumerable<string> texts) => AddOptions(texts.Select(text => new DropdownOption(text)));

    public void AddOptions(IEnumerable<DropdownOption> options)
    {
        Options.AddRange(options);
        RefreshShownValue();
    }

    public void ClearOptions()
    {
        Options.Clear();
        _value = 0;
        RefreshShownValue();
    }

    /// <summary>Shows the choice as the list has it now.</summary>
    public void RefreshShownValue()
    {
        DropdownOption? chosen = Value < Options.Count ? Options[Value] : null;
        CaptionText.IfExists()?.Content = chosen?.Text ?? "";
        if (!CaptionImage.Exists())
            return;
        CaptionImage.Sprite = chosen?.Image;
        CaptionImage.Enabled = chosen?.Image is not null;
    }

    public override void OnEnable()
    {
        base.OnEnable();
        RefreshShownValue();
    }

    public override void OnDisable()
    {
        Hide();
        base.OnDisable();
    }

    public virtual void OnPointerClick(PointerEventData data)
    {
        if (data.Button == PointerButton.Left)
            Show();
    }

    public virtual void OnSubmit(BaseEventData data) => Show();

    public virtual void OnCancel(BaseEventData data) => Hide();

    /// <summary>Opens the list.</summary>
    public void Show()
    {
        if (!IsActive || !Interactable || IsOpen || !Template.Exists())
            return;
        if (Template.GetComponentInChildren<Toggle>(includeInactive: true) is not { } item)
        {
            Log.Error("the template of a dropdown has no item with a toggle", this);
            return;
        }
        _blocker = MakeBlocker();
        _list = Template.GameObject.Clone(Template.Parent);
        (_list.Name, _list.IsTransient) = ("List", true);
        _list.SetActive(true);
        PutOnTop(_list, ListOrder);
        FillList(item);
    }

    /// <summary>Closes the list.</summary>
    public void Hide()
    {
        foreach (GameObject? part in (ReadOnlySpan<GameObject?>)[_list, _blocker])
            part.IfExists()?.Destroy();
        _list = _blocker = null;
    }

    private void FillList(Toggle templateItem)
    {
        Toggle model = _list!.GetComponentInChildren<Toggle>(includeInactive: true)!;
        var content = (RectTransform)model.Transform.Parent!;
        float height = templateItem.RectTransform.Rect.Height;
        for (int i = 0; i < Options.Count; i++)
        {
            GameObject copy = i == 0 ? model.GameObject : model.GameObject.Clone(content);
            copy.Name = $"Item {i}: {Options[i].Text}";
            copy.SetActive(true);
            var rect = (RectTransform)copy.Transform;
            rect.SetInsetAndSize(RectEdge.Top, height * i, height);
            Counterpart(ItemText, templateItem, copy)?.Content = Options[i].Text;
            if (Counterpart(ItemImage, templateItem, copy) is { } image)
            {
                image.Sprite = Options[i].Image;
                image.Enabled = Options[i].Image is not null;
            }
        }
        // Only now, since copies take the state and the components of their model along.
        Toggle[] toggles = content.GetComponentsInChildren<Toggle>();
        for (int i = 0; i < toggles.Length; i++)
        {
            int index = i;
            toggles[i].SetIsOnWithoutNotify(i == Value);
            toggles[i].OnValueChanged.AddListener(_ => Choose(index));
            toggles[i].GameObject.AddComponent<DropdownItem>().Owner = this;
        }
        content.SetSize(1, height * Options.Count);
        var list = (RectTransform)_list.Transform;
        list.SetSize(1, MathF.Min(list.Rect.Height, height * Options.Count + list.Rect.Height - ViewHeight(content, list)));
        if (toggles.Length > 0)
            toggles[Math.Min(Value, toggles.Length - 1)].Select();
    }

    /// <summary>The height in which items are seen; the rest of the list is its frame.</summary>
    private static float ViewHeight(RectTransform content, RectTransform list)
        => content == list ? list.Rect.Height : ((RectTransform)content.Parent!).Rect.Height;

    /// <summary>The component of a copied item that stands where one of the template's does.</summary>
    private static T? Counterpart<T>(T? original, Toggle templateItem, GameObject copy) where T : Component
    {
        if (!original.Exists())
            return null;
        Stack<int> path = [];
        for (Transform node = original.Transform; node != templateItem.Transform; node = node.Parent)
        {
            if (node.Parent is null)
                return null; // it lies elsewhere
            path.Push(node.SiblingIndex);
        }
        Transform transform = copy.Transform;
        while (path.TryPop(out int index))
            transform = transform.GetChild(index);
        return transform.GetComponent<T>();
    }

    private void Choose(int index)
    {
        Value = index;
        Hide();
        Select();
    }

    /// <summary>Covers the canvas, so that a click beside the list closes it and does nothing else.</summary>
    private GameObject MakeBlocker()
    {
        Canvas root = GameObject.GetComponentInParent<Canvas>()?.Root ?? throw new InvalidOperationException($"{this} lies on no canvas");
        GameObject blocker = new("Blocker", typeof(Image), typeof(Button)) { Layer = GameObject.Layer, IsTransient = true };
        var rect = (RectTransform)blocker.Transform;
        rect.SetParent(root.Transform, keepWorldPlacement: false);
        rect.AnchorMin = Vector2.Zero;
        rect.AnchorMax = Vector2.One;
        rect.SizeDelta = Vector2.Zero;
        blocker.GetComponent<Image>()!.Color = Color.Clear;
        Button button = blocker.GetComponent<Button>()!;
        button.CanBeSelected = false;
        button.OnClick.AddListener(Hide);
        PutOnTop(blocker, ListOrder - 1);
        return blocker;
    }

    private static void PutOnTop(GameObject target, int order)
    {
        Canvas canvas = target.GetOrAddComponent<Canvas>();
        canvas.OverridesSorting = true;
        canvas.SortingOrder = order;
    }
}
