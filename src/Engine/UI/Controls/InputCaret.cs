using Engine.UI.Elements;
using Engine.UI.Layout;

namespace Engine.UI.Controls;

/// <summary>Shows caret and selection of an input field, behind its text.</summary>
internal sealed class InputCaret : MaskableGraphic, ILayoutIgnorer
{
    private InputField? _field;

    public bool IgnoreLayout => true;

    /// <summary>Makes one that covers the text of a field.</summary>
    public static InputCaret Make(InputField field, Text label)
    {
        GameObject made = new("Caret", typeof(InputCaret)) { Layer = label.GameObject.Layer, IsTransient = true };
        InputCaret caret = made.GetComponent<InputCaret>()!;
        caret._field = field;
        caret.RaycastTarget = false;
        RectTransform rect = caret.RectTransform, model = label.RectTransform;
        rect.SetParent(model.Parent, keepWorldPlacement: false);
        rect.SiblingIndex = model.SiblingIndex;
        rect.AnchorMin = model.AnchorMin;
        rect.AnchorMax = model.AnchorMax;
        rect.Pivot = model.Pivot;
        rect.SizeDelta = model.SizeDelta;
        rect.AnchoredPosition = model.AnchoredPosition;
        return caret;
    }

    public override void PopulateMesh(UIMesh mesh)
    {
        mesh.Clear();
        _field.IfExists()?.DrawCaret(mesh);
    }
}
