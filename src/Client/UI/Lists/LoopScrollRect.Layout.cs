using Engine.UI.Canvases;

namespace Client.UI.Lists;

/// <summary>What scripts ask of any element that takes part in a layout. A list has no wishes of its own; its view makes room for the bars.</summary>
public abstract partial class LoopScrollRect
{
    public float minWidth => -1f;

    public float preferredWidth => -1f;

    public float flexibleWidth => -1f;

    public float minHeight => -1f;

    public float preferredHeight => -1f;

    public float flexibleHeight => -1f;

    public int layoutPriority => -1;

    /// <summary>Brings the bars up to date once the layout is done; other stages have nothing to do.</summary>
    public void Rebuild(RebuildStage stage)
    {
        if (stage != RebuildStage.PostLayout || !IsActive)
            return;
        ShowBars();
        MarkNewContent();
    }

    public void SetLayoutHorizontal() => Rebuild(RebuildStage.PostLayout);

    public void SetLayoutVertical() => Rebuild(RebuildStage.PostLayout);

    /// <summary>There is nothing to work out, nor to do once the others are done; scripts may call these all the same.</summary>
    public void CalculateLayoutInputHorizontal() { }

    public void CalculateLayoutInputVertical() { }

    public void LayoutComplete() { }

    public void GraphicUpdateComplete() { }
}
