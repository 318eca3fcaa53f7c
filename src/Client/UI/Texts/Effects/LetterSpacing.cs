using Engine.UI.Elements;
using Engine.UI.Fonts;

namespace Client.UI.Texts.Effects;

/// <summary>Moves the characters of a text apart, each line by itself. The text breaks its lines as if nothing had happened.</summary>
public abstract class LetterSpacing : MeshEffect
{
    /// <summary>In units of the text; negative draws them together.</summary>
    protected abstract float Distance { get; }

    public override void ModifyMesh(UIMesh mesh)
    {
        if (!IsActive || mesh.VertexCount == 0)
            return;
        if (GetComponent<Text>() is not { } text)
        {
            Log.Error("Missing Text component", this);
            return;
        }
        string content = text.DisplayedText;
        Span<UIVertex> vertices = mesh.Vertices; // four for each character, also for tags and line feeds
        bool isOnlyLine = !content.Contains('\n');
        for (int start = 0, end; start <= content.Length; start = end + 1)
        {
            end = content.IndexOf('\n', start);
            if (end < 0)
                end = content.Length;
            int count = Math.Min(end + 1, vertices.Length / 4) - start, index = 0;
            foreach (int i in AsSeen(text.Generator, start, count))
            {
                Vector3 offset = new(Distance * StepsOf(index++, end - start, text, isOnlyLine), 0f, 0f);
                foreach (ref UIVertex vertex in vertices.Slice(i * 4, 4))
                    vertex.Position += offset;
            }
        }
    }

    /// <summary>By how many distances a character moves to the right.</summary>
    /// <param name="index">Its place in its line, from the left.</param>
    /// <param name="length">Of the line.</param>
    protected abstract float StepsOf(int index, int length, Text text, bool isOnlyLine);

    /// <summary>The characters of a line from the left, which isn't their order in Arabic and Hebrew.</summary>
    private static IEnumerable<int> AsSeen(TextGenerator letters, int start, int count)
    {
        return Enumerable.Range(start, Math.Max(count, 0)).OrderByDescending(i => PlaceOf(i).Y).ThenBy(i => PlaceOf(i).X);

        Vector2 PlaceOf(int index) => index < letters.CharacterCount ? letters.Characters[index].Position : default;
    }
}
