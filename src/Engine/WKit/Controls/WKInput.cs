using Engine.Input;
using Engine.Rendering.Textures;
using Engine.Scene.Saving;
using Engine.UI.Controls;
using Engine.UI.Elements;
using Engine.UI.Events;
using Engine.WKit.Events;
using Engine.WKit.Widgets;

namespace Engine.WKit.Controls;

/// <summary>Takes text from the keyboard and writes it to a label, with selection, clipboard and input methods.</summary>
[ForScripts]
[Requires(typeof(WKListener))]
public sealed class WKInput : ScriptComponent, IPointerDown, IDrag, ISelect, IDeselect, IUpdateSelected, ISubmit
{
    private readonly TextEditor _editor;
    private readonly TextView _view;
    private InputMark? _mark; // made when it is first needed
    private bool _isSelected, _isCaretLit;

    public WKInput()
    {
        _editor = new(() => Sender<WKInput>.Raise(this, Changed.Invoke), OnCaretMoved);
        _view = new(_editor);
    }

    /// <summary>The input whose <see cref="Changed"/> or <see cref="Submitted"/> is running.</summary>
    public static WKInput? Current => Sender<WKInput>.Current;

    /// <summary>The most characters that fit; 0 for any number.</summary>
    [Saved]
    public int CharacterLimit { get => _editor.CharacterLimit; set => _editor.CharacterLimit = value; }

    /// <summary>Shows stars, for passwords.</summary>
    [Saved]
    public bool HidesText { get => _editor.HidesText; set => _editor.HidesText = value; }

    [Saved]
    public string Value
    {
        get => _editor.Text;
        set
        {
            if (_editor.SetText(value ?? "") && IsActiveAndEnabled)
                Sender<WKInput>.Raise(this, Changed.Invoke);
        }
    }

    /// <summary>Shows the text.</summary>
    [Saved]
    public WKLabel? Label { get => field.IfExists(); set; }

    /// <summary>Is seen while there is no text.</summary>
    [Saved]
    public WKWidget? Placeholder { get => field.IfExists(); set; }

    /// <summary>Raised at each change of the text.</summary>
    [Saved]
    public UIEvent Changed { get; set; } = new();

    /// <summary>Raised when the player confirms the text with the enter key.</summary>
    [Saved]
    public UIEvent Submitted { get; set; } = new();

    /// <summary>Whether the keyboard belongs to this input.</summary>
    public bool IsSelected
    {
        get => _isSelected;
        set
        {
            if (!value)
                EndInput();
            else if (EventSystem.Current is { } events && events.SelectedObject != GameObject)
                events.Select(GameObject); // leads to OnSelect
            else
                BeginInput();
        }
    }

    public override void OnEnable() => UpdateLabel();

    public override void OnStart() => UpdateLabel();

    public override void OnDisable() => EndInput();

    public void OnSelect(BaseEventData data) => BeginInput();

    public void OnDeselect(BaseEventData data) => EndInput();

    public void OnSubmit(BaseEventData data) => BeginInput();

    public void OnPointerDown(PointerEventData data)
    {
        if (data.Button != PointerButton.Left || !IsActiveAndEnabled)
            return;
        bool wasSelected = _isSelected;
        if (wasSelected && UserInput.CompositionText.Length > 0)
            _view.FinishWord(this); // else it follows the caret
        (int position, int start) = (PositionAt(data), _view.Start); // as it is seen: a selection goes to the end of the text
        IsSelected = true;
        _view.Start = start;
        _editor.Click(position, data.ClickCount, keepsSelection: wasSelected && (UserInput.Modifiers & KeyModifiers.Shift) != 0);
    }

    public void OnDrag(PointerEventData data)
    {
        if (_isSelected && data.Button == PointerButton.Left)
            _editor.MoveCaret(PositionAt(data), keepsSelection: true);
    }

    public void OnUpdateSelected(BaseEventData data)
    {
        if (!_isSelected)
            return;
        data.Use(); // the keys are for the text, not for moving on
        foreach (KeyStroke stroke in UserInput.KeyStrokes)
        {
            if (!_editor.Type(stroke))
            {
                EndInput();
                if (stroke.Key != KeyCode.Escape)
                    Sender<WKInput>.Raise(this, Submitted.Invoke);
            }
            if (!_isSelected)
                return;
        }
        if (_view.SetComposition(UserInput.CompositionText))
            UpdateLabel();
    }

    public override void OnFrame()
    {
        if (_view.IsOutdated)
            UpdateLabel();
        bool isLit = _isSelected && _view.IsCaretLit;
        if (isLit == _isCaretLit)
            return;
        _isCaretLit = isLit;
        _mark?.MarkChanged();
    }

    private void BeginInput()
    {
        if (_isSelected || !IsActiveAndEnabled)
            return;
        _isSelected = UserInput.IsTyping = true;
        _editor.Begin();
    }

    private void EndInput()
    {
        if (!_isSelected)
            return;
        _isSelected = UserInput.IsTyping = false;
        _view.FinishWord(this);
        _editor.MoveCaret(_editor.Caret, keepsSelection: false);
    }

    private void OnCaretMoved()
    {
        _view.ShowCaret();
        UpdateLabel();
    }

    /// <summary>Shows the part of the text around the caret.</summary>
    private void UpdateLabel()
    {
        if (Label is not { } label || !GameObject.ActiveInHierarchy)
            return;
        (label.UsesCodes, label.Overflow) = (false, LabelOverflow.Clamp);
        label.Text = _view.FindVisible(label.Settings, _isSelected);
        Placeholder?.Enabled = _view.IsEmpty;
        if (_isSelected && !_mark.Exists())
            _mark = InputMark.Make(this, label);
        _mark?.MarkChanged();
    }

    /// <summary>The position of the text that a pointer is nearest to.</summary>
    private int PositionAt(PointerEventData data)
        => Label is { } label && label.TryGetLocalPoint(data.Position, data.PressCamera, out Vector2 local)
            ? _view.PositionAt(label.LayOut(), local.X * label.LetterScale)
            : _editor.Caret;

    /// <summary>Shows caret and selection, behind the text.</summary>
    private sealed class InputMark : WKWidget
    {
        private WKInput? _input;

        public override Texture? MainTexture => Texture2D.White;

        /// <summary>Makes one that covers a label.</summary>
        public static InputMark Make(WKInput input, WKLabel label)
        {
            GameObject made = new("caret") { Layer = label.GameObject.Layer, IsTransient = true };
            made.Transform.SetParent(label.Transform.Parent, keepWorldPlacement: false);
            made.Transform.SiblingIndex = label.Transform.SiblingIndex;
            made.Transform.LocalPosition = label.Transform.LocalPosition;
            InputMark mark = made.AddComponent<InputMark>();
            (mark._input, mark.Depth, mark.Width, mark.Height, mark.Pivot) = (input, label.Depth, label.Width, label.Height, label.Pivot);
            return mark;
        }

        protected override void Fill(UIMesh mesh)
        {
            if (_input is not { _isSelected: true, Label: { } label })
                return;
            (Vector2 foot, Vector2 head) = _input._view.AddCaret(mesh, label.LayOut(), 1f / label.LetterScale, label.Color);
            if (WKEventCamera.CameraForLayer(label.GameObject.Layer) is { } camera)
                UserInput.ShowImeAt(OnScreen(foot), OnScreen(head));

            Vector2 OnScreen(Vector2 point) => camera.WorldToScreenPoint(label.Transform.TransformPoint(new(point, 0f))).AsVector2();
        }
    }
}
