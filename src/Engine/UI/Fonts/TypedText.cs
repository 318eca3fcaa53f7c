using System.Text;

namespace Engine.UI.Fonts;

/// <summary>A text that appears letter by letter. Its tags are there from the beginning, so that they never show.</summary>
internal sealed class TypedText
{
    private readonly string _text;
    private readonly List<TextRun> _runs = [];
    private string _begin = "";
    private int _beginLength = -1;

    public TypedText(string text, bool hasTags)
    {
        _text = text;
        TextTags.Read(text, hasTags, FontStyle.Normal, _runs);
        Length = _runs.Sum(run => run.IsTag ? 0 : run.End - run.Start);
    }

    /// <summary>Characters without the tags.</summary>
    public int Length { get; }

    /// <summary>The first characters, with all tags.</summary>
    public string Begin(int length)
    {
        if (length == _beginLength)
            return _begin;
        _beginLength = length;
        StringBuilder begin = new(_text.Length);
        foreach (TextRun run in _runs)
        {
            int count = run.IsTag ? run.End - run.Start : Math.Min(length, run.End - run.Start);
            if (!run.IsTag)
                length -= count;
            if (count > 0 && char.IsHighSurrogate(_text[run.Start + count - 1]))
                count--; // half a letter is none
            begin.Append(_text, run.Start, Math.Max(count, 0));
        }
        return _begin = begin.ToString();
    }
}
