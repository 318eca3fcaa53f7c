using System.Runtime.InteropServices;
using System.Text.Json;
using Engine.Assets;
using Engine.Scene.Saving;

namespace Engine.Animation;

/// <summary>Clips as text files.</summary>
/// <remarks>
/// A file has "length" in seconds and, as needed, "wrapMode", "tracks" and "events". A track has "path", "component"
/// (a transform when left out), "member", and either "curves", one list of [time, value] or [time, value, in tangent, out
/// tangent] for each number (null keeps the number), or "frames": even steps, four floats each, packed as base64.
/// An event has "time", "method" and "text" or "number".
/// </remarks>
public static class ClipFile
{
    private static readonly JsonSerializerOptions Format = new()
    {
        PropertyNamingPolicy = JsonNamingPolicy.CamelCase,
        IncludeFields = true,
        DefaultIgnoreCondition = System.Text.Json.Serialization.JsonIgnoreCondition.WhenWritingDefault,
        Converters = { new System.Text.Json.Serialization.JsonStringEnumConverter() },
    };

    public static byte[] Write(AnimationClip clip) => JsonSerializer.SerializeToUtf8Bytes(new Content
    {
        Length = clip.Length,
        WrapMode = clip.WrapMode,
        Tracks = [.. clip.Tracks.Select(track => new Track
        {
            Path = track.Path,
            Component = track.Component == nameof(Transform) ? null : track.Component,
            Member = track.Member,
            Frames = track.Frames is null ? null : MemoryMarshal.AsBytes<Vector4>(track.Frames).ToArray(),
            Curves = track.Curves?.Select(curve => curve?.Keys.Select(key => (float[])[key.Time, key.Value, key.InTangent, key.OutTangent]).ToArray()).ToArray(),
        })],
        Events = [.. clip.Events],
    }, Format);

    /// <exception cref="JsonException">The file is no clip.</exception>
    /// <exception cref="SceneFileException">It has something that no clip has.</exception>
    /// <exception cref="InvalidDataException">Its values don't fit together.</exception>
    public static AnimationClip Read(ReadOnlySpan<byte> file)
    {
        using JsonDocument document = JsonDocument.Parse(
            file.ToArray(), new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true });
        Content content = new();
        new SceneValueReader((_, _) => null, (_, _) => null).Fill(content, document.RootElement, "the clip");
        return new()
        {
            Length = float.IsFinite(content.Length) && content.Length >= 0f ? content.Length : throw new InvalidDataException("a clip has a length"),
            WrapMode = content.WrapMode,
            Tracks = [.. content.Tracks.Select(ReadTrack)],
            Events = [.. content.Events.OrderBy(item => item.Time)],
        };
    }

    internal static AnimationClip Read(AssetContent content) => Read(content.Bytes.Span);

    private static ClipTrack ReadTrack(Track track)
    {
        bool hasFrames = track.Frames is { Length: > 0 } bytes && bytes.Length % 16 == 0;
        if (track.Member.Length == 0 || (!hasFrames && track.Curves is not { Length: >= 1 and <= 4 }))
            throw new InvalidDataException($"the track of \"{track.Path}\" needs a member and its values");
        return new()
        {
            Path = track.Path,
            Component = track.Component ?? nameof(Transform),
            Member = track.Member,
            Frames = hasFrames ? MemoryMarshal.Cast<byte, Vector4>(track.Frames).ToArray() : null,
            Curves = hasFrames ? null : [.. track.Curves!.Select(keys => keys is null ? null : new AnimationCurve([.. keys.Select(ReadKey)]))],
        };
    }

    private static CurveKey ReadKey(float[] numbers) => numbers.Length switch
    {
        2 => new(numbers[0], numbers[1]),
        4 => new(numbers[0], numbers[1], numbers[2], numbers[3]),
        _ => throw new InvalidDataException("a key has two or four numbers"),
    };

    private sealed class Content
    {
        public float Length;
        public WrapMode WrapMode;
        public Track[] Tracks = [];
        public ClipEvent[] Events = [];
    }

    private sealed class Track
    {
        public string Path = "";
        public string? Component;
        public string Member = "";
        public byte[]? Frames;
        public float[][]?[]? Curves;
    }
}
