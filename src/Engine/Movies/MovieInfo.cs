using System.Diagnostics;
using System.Globalization;
using System.Text.Json;
using Engine.Assets;

namespace Engine.Movies;

/// <summary>What a movie file holds.</summary>
/// <param name="Path">The file's full path.</param>
/// <param name="Width">Of its pictures, in pixels.</param>
/// <param name="Height">Of its pictures, in pixels.</param>
/// <param name="Length">In seconds; 0 when the file doesn't tell.</param>
/// <param name="HasSound">Whether it can be heard too.</param>
internal sealed record MovieInfo(string Path, int Width, int Height, float Length, bool HasSound)
{
    /// <summary>Looks into a file; none when it can't be played, which is logged.</summary>
    /// <param name="path">A full path, or one below the packaged files.</param>
    public static MovieInfo? Read(string path)
    {
        string file = System.IO.Path.Combine(AppPaths.StreamingAssets, path);
        if (!File.Exists(file))
        {
            Log.Warning($"there is no movie {file}");
            return null;
        }
        using Process? probe = MovieTool.Start(
            "ffprobe", "-v", "error", "-show_entries", "stream=codec_type,width,height:format=duration", "-of", "json", MovieTool.File(file));
        if (probe is null)
            return null;
        string answer = probe.StandardOutput.ReadToEnd();
        probe.WaitForExit();
        MovieInfo? info = probe.ExitCode == 0 ? Parse(file, answer) : null;
        if (info is null)
            Log.Warning($"{file} is no movie that can be played");
        return info;
    }

    private static MovieInfo? Parse(string file, string answer)
    {
        using JsonDocument document = JsonDocument.Parse(answer);
        JsonElement[] streams = [.. document.RootElement.GetProperty("streams").EnumerateArray()];
        JsonElement pictures = Array.Find(streams, stream => stream.GetProperty("codec_type").ValueEquals("video"));
        if (pictures.ValueKind == JsonValueKind.Undefined)
            return null;
        return new(
            file,
            pictures.GetProperty("width").GetInt32(),
            pictures.GetProperty("height").GetInt32(),
            ReadLength(document.RootElement),
            Array.Exists(streams, stream => stream.GetProperty("codec_type").ValueEquals("audio")));
    }

    private static float ReadLength(JsonElement answer)
        => answer.TryGetProperty("format", out JsonElement format) && format.TryGetProperty("duration", out JsonElement length)
            && float.TryParse(length.GetString(), CultureInfo.InvariantCulture, out float seconds) ? seconds : 0f;
}
