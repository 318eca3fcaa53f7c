using System.Runtime.InteropServices;

namespace Engine.UI.Surfaces;

/// <summary>Rectangles sorted into horizontal strips, so that a new one is compared only with those at its height.</summary>
internal sealed class AreaIndex
{
    private const float StripHeight = 32f; // in units of the canvas: about a line of text
    private const int StripCount = 64; // a power of two, since strips further up share the lists of those below
    private const int MostStrips = 8; // an area over more of them is compared with everything

    private readonly int[] _newest = new int[StripCount]; // entry of each strip; -1 for none
    private readonly List<(Rect Area, int Older)> _entries = [];
    private readonly List<Rect> _tall = [];

    public AreaIndex() => Clear();

    public void Clear()
    {
        _newest.AsSpan().Fill(-1);
        _entries.Clear();
        _tall.Clear();
    }

    public void Add(Rect area)
    {
        int first = StripAt(area.YMin), last = StripAt(area.YMax);
        if (last - first >= MostStrips)
        {
            _tall.Add(area);
            return;
        }
        for (int strip = first; strip <= last; strip++)
        {
            ref int newest = ref _newest[strip & StripCount - 1];
            _entries.Add((area, newest));
            newest = _entries.Count - 1;
        }
    }

    public bool Overlaps(Rect area)
    {
        foreach (Rect other in CollectionsMarshal.AsSpan(_tall))
        {
            if (other.Overlaps(area))
                return true;
        }
        ReadOnlySpan<(Rect Area, int Older)> entries = CollectionsMarshal.AsSpan(_entries);
        int first = StripAt(area.YMin), last = Math.Min(StripAt(area.YMax), first + StripCount - 1);
        for (int strip = first; strip <= last; strip++)
        {
            for (int i = _newest[strip & StripCount - 1]; i >= 0; i = entries[i].Older)
            {
                if (entries[i].Area.Overlaps(area))
                    return true;
            }
        }
        return false;
    }

    /// <remarks>All places far outside share a strip.</remarks>
    private static int StripAt(float y) => (int)MathF.Floor(Math.Clamp(y / StripHeight, -1e6f, 1e6f));
}
