using Engine.Input;
using Engine.UI.Elements;
using Engine.UI.Events;
using Engine.UI.Fonts;

namespace Engine.UI.Controls;

public partial class InputField
{
    private InputCaret? _caretGraphic; // made when it is first needed
    private bool _isCaretLit;

    public override void OnFrame()
    {
        if (_view.IsOutdated)
            UpdateLabel();
        bool isLit = IsFocused && _view.IsCaretLit;
        if (isLit == _isCaretLit)
            return;
        _isCaretLit = isLit;
        _caretGraphic.IfExists()?.SetVerticesDirty();
    }

    /// <summary>Draws caret and selection; called for the mesh of the object behind the text.</summary>
    internal void DrawCaret(UIMesh mesh)
    {
        if (!IsFocused || TextComponent is not { } label)
            return;
        label.Generator.Generate(label.Content, label.GetGenerationSettings(label.RectTransform.Rect.Size));
        (Vector2 foot, Vector2 head) = _view.AddCaret(mesh, label.Generator, 1f / label.PixelsPerUnit, CaretColor.A > 0f ? CaretColor : label.Color);
        UserInput.ShowImeAt(OnScreen(foot), OnScreen(head));

        Vector2 OnScreen(Vector2 point) => RectTransform.WorldToScreenPoint(label.Transform.TransformPoint(new(point, 0f)), label.Canvas?.EventCamera);
    }

    /// <summary>Shows the part of the text around the caret.</summary>
    private void UpdateLabel()
    {
        if (TextComponent is not { } label || !IsInWorld)
            return;
        label.RichText = false;
        label.HorizontalOverflow = HorizontalOverflow.Overflow;
        label.VerticalOverflow = VerticalOverflow.Truncate;
        label.Content = _view.FindVisible(label.GetGenerationSettings(label.RectTransform.Rect.Size), IsFocused);
        Placeholder?.Enabled = _view.IsEmpty;
        if (IsFocused && !_caretGraphic.Exists())
            _caretGraphic = InputCaret.Make(this, label);
        _caretGraphic.IfExists()?.SetVerticesDirty();
    }

    /// <summary>The position of the text that a pointer is nearest to.</summary>
    private int PositionAt(PointerEventData data)
    {
        if (TextComponent is not { } label || !label.RectTransform.TryGetLocalPoint(data.Position, data.PressCamera, out Vector2 local))
            return CaretPosition;
        label.Generator.Generate(label.Content, label.GetGenerationSettings(label.RectTransform.Rect.Size));
        return _view.PositionAt(label.Generator, local.X * label.PixelsPerUnit);
    }
}
