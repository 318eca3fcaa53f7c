using System.Diagnostics;
using System.Text.Json;

namespace Engine.Movies;

/// <summary>What a movie file holds.</summary>
/// <param name="Path">The file's full path.</param>
/// <param name="Width">Of its pictures, in pixels.</param>
/// <param name="Height">Of its pictures, in pixels.</param>
/// <param name="Length">In seconds; 0 when the file doesn't tell.</param>
/// <param name="HasSound">Whether it can be heard too.</param>
internal sealed record MovieInfo(string Path, int Width, int Height, float Length, bool HasSound)
{
    private const int LargestWidth = 1920;
    private const int LargestHeight = 1080;

    /// <summary>A good file is known at once; a bad one may keep the tool busy for ever, or waiting.</summary>
    private static readonly TimeSpan MostWork = TimeSpan.FromSeconds(10), LongestWait = TimeSpan.FromSeconds(30);

    /// <summary>How large to show the pictures in the scene: as they are, or as a screen needs them.</summary>
    public (int Width, int Height) ShownSize
    {
        get
        {
            float scale = Math.Min(1f, Math.Min((float)LargestWidth / Width, (float)LargestHeight / Height));
            return (Math.Max(1, (int)(Width * scale)), Math.Max(1, (int)(Height * scale)));
        }
    }

    /// <summary>Looks into a file; none when it can't be played, which is logged.</summary>
    /// <param name="path">A full path, or one below the packaged files.</param>
    public static MovieInfo? Read(string path)
    {
        string file = MovieScreen.FullPath(path);
        if (!File.Exists(file))
        {
            Log.Warning($"there is no movie {file}");
            return null;
        }
        using Process? probe = MovieTool.Start(
            "ffprobe", "-v", "error", "-max_pixels", $"{MovieTool.LargestPicture}",
            "-show_entries", "stream=codec_type,width,height:format=duration", "-of", "json", MovieTool.File(file));
        if (probe is null)
            return null;
        Task<string> answer = probe.StandardOutput.ReadToEndAsync();
        long start = Stopwatch.GetTimestamp();
        while (!answer.Wait(millisecondsTimeout: 100))
        {
            if (MovieTool.WorkOf(probe) <= MostWork && Stopwatch.GetElapsedTime(start) <= LongestWait)
                continue;
            probe.Kill();
            Log.Warning($"{file} takes too long to look into");
            return null; // without its end: it may hang at the disk
        }
        probe.WaitForExit();
        MovieInfo? info = probe.ExitCode == 0 ? Parse(file, answer.Result) : null;
        if (info is null)
            Log.Warning($"{file} is no movie that can be played");
        return info;
    }

    private static MovieInfo? Parse(string file, string answer)
    {
        using JsonDocument document = JsonDocument.Parse(answer);
        JsonElement[] streams = [.. document.RootElement.GetProperty("streams").EnumerateArray()];
        JsonElement pictures = Array.Find(streams, stream => IsOf(stream, "video"));
        if (pictures.ValueKind == JsonValueKind.Undefined)
            return null;
        int width = pictures.GetProperty("width").GetInt32(), height = pictures.GetProperty("height").GetInt32();
        if (width <= 0 || height <= 0 || (long)width * height > MovieTool.LargestPicture)
            return null;
        return new(file, width, height, ReadLength(document.RootElement), Array.Exists(streams, stream => IsOf(stream, "audio")));
    }

    private static bool IsOf(JsonElement stream, string kind) => stream.TryGetProperty("codec_type", out JsonElement type) && type.ValueEquals(kind);

    private static float ReadLength(JsonElement answer)
        => answer.TryGetProperty("format", out JsonElement format) && format.TryGetProperty("duration", out JsonElement length)
            && float.TryParse(length.GetString(), out float seconds) ? seconds : 0f;
}
