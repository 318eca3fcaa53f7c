using Engine.UI.Canvases;

namespace Client.UI.Lists;

/// <summary>The place in the whole list, judged by the cells that are there. 0 is its start, 1 its end.</summary>
public abstract partial class LoopScrollRect
{
    protected override float GetNormalizedPosition(int axis)
    {
        if (axis != ListAxis)
            return base.GetNormalizedPosition(axis);
        if (totalCount <= 0 || _firstIndex == _endIndex)
            return 0.5f;
        (_, float hidden, float passed) = Measure();
        return hidden > 0f ? passed / hidden : passed > 0f ? 1f : 0f;
    }

    protected override void SetNormalizedPosition(float value, int axis)
    {
        if (axis != ListAxis)
        {
            base.SetNormalizedPosition(value, axis);
            return;
        }
        if (totalCount <= 0 || _firstIndex == _endIndex || float.IsNaN(value))
            return;
        (float row, float hidden, float passed) = Measure();
        float target = value * hidden, distance = target - passed;
        if (MathF.Abs(distance) <= 0.01f)
            return;
        StopMovement();
        if (MathF.Abs(distance) > 2f * View.Rect.Size[ListAxis])
            JumpTo(target, row);
        else
        {
            Cover(distance);
            Shift(distance);
        }
        Cover(0f);
    }

    protected override float GetBarSize(int axis, float offset)
        => axis != ListAxis ? base.GetBarSize(axis, offset)
            : totalCount > 0 ? base.GetBarSize(axis, offset) * (_endIndex - _firstIndex) / totalCount
            : 1f;

    /// <summary>The mean extent of a row, how much of the list doesn't fit into the view, and how much lies before it.</summary>
    private (float Row, float Hidden, float Passed) Measure()
    {
        (float viewStart, float viewEnd) = Along(View.Rect);
        (float start, float end) = Along(ContentBox);
        float row = (end - start) / (_endIndex - _firstIndex);
        return (row, row * totalCount - (viewEnd - viewStart), viewStart - start + row * _firstIndex);
    }

    /// <summary>Goes to a distant place without making all the cells on the way.</summary>
    private void JumpTo(float target, float row)
    {
        int index = Math.Clamp((int)(target / row), 0, totalCount - 1);
        ReturnAll();
        _firstIndex = _endIndex = index - index % _cellsPerLine;
        float rest = target - row * _firstIndex;
        for (float filled = -rest; filled < View.Rect.Size[ListAxis] && AddLine(atEnd: true) is > 0f and var extent;)
            filled += extent;
        Rebuilds.LayOutNow(Content!);
        Shift(Along(ContentBox).Start + rest - Along(View.Rect).Start);
    }
}
