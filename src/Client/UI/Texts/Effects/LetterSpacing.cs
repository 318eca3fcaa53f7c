using Engine.UI.Elements;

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
            int last = Math.Min(end, vertices.Length / 4 - 1);
            for (int i = start; i <= last; i++)
            {
                Vector3 offset = new(Distance * StepsOf(i - start, end - start, text, isOnlyLine), 0f, 0f);
                foreach (ref UIVertex vertex in vertices.Slice(i * 4, 4))
                    vertex.Position += offset;
            }
        }
    }

    /// <summary>By how many distances a character moves to the right.</summary>
    /// <param name="index">Its place in its line.</param>
    /// <param name="length">Of the line.</param>
    protected abstract float StepsOf(int index, int length, Text text, bool isOnlyLine);
}
