using System.Collections.Concurrent;

namespace Engine.UI.Fonts;

/// <summary>The system's fonts, for characters that a font of the game lacks.</summary>
/// <remarks>
/// Another thread looks through them, and reads the one that has the character: that takes longer than a frame. What it has
/// found waits for the next frame of whatever world there is, since fonts outlive worlds.
/// </remarks>
/// <param name="folders">Where they lie.</param>
internal sealed class SystemFonts(IEnumerable<string> folders)
{
    private static readonly ConcurrentQueue<(SystemFonts Fonts, int[] Characters, FontFace?[] Faces)> Found = new();

    private readonly Dictionary<int, FontFace?> _faces = []; // by character; none: nobody has it
    private readonly HashSet<int> _wanted = [];
    private readonly List<(SystemFontFile File, FontFace? Face)> _read = []; // belongs to the search; without face: damaged
    private List<SystemFontFile>? _files; // belongs to the search
    private bool _isSearching;

    /// <summary>Those of this system.</summary>
    public static SystemFonts Installed { get; } = new(Folders());

    /// <summary>Changes whenever characters were found.</summary>
    public int Version { get; private set; }

    /// <summary>Finds a font that has a character.</summary>
    /// <param name="face">None when no font has it.</param>
    /// <returns>False while that isn't known; <see cref="Font.CharactersFound"/> follows.</returns>
    public bool TryFind(int codePoint, out FontFace? face)
    {
        if (_faces.TryGetValue(codePoint, out face))
            return true;
        World.OfThread?.System<Delivery>();
        if (_wanted.Add(codePoint) && !_isSearching)
            StartSearch();
        return false;
    }

    private static IEnumerable<string> Folders()
    {
        string home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        string own = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData); // ~/.local/share on Linux
        return OperatingSystem.IsWindows() ? [Environment.GetFolderPath(Environment.SpecialFolder.Fonts), Path.Combine(own, "Microsoft/Windows/Fonts")]
            : OperatingSystem.IsMacOS() ? ["/System/Library/Fonts", "/Library/Fonts", Path.Combine(home, "Library/Fonts")]
            : ["/usr/share/fonts", "/usr/local/share/fonts", Path.Combine(own, "fonts"), Path.Combine(home, ".fonts")];
    }

    private void StartSearch()
    {
        _isSearching = true;
        int[] wanted = [.. _wanted];
        Task.Run(() => Found.Enqueue((this, wanted, Array.ConvertAll(wanted, Search))));
    }

    private void Deliver(int[] characters, FontFace?[] faces)
    {
        for (int i = 0; i < characters.Length; i++)
            _faces[characters[i]] = faces[i];
        _wanted.ExceptWith(characters);
        _isSearching = false;
        if (_wanted.Count > 0)
            StartSearch();
        Version++;
        Font.NoteFound(string.Concat(characters.Select(char.ConvertFromUtf32)));
    }

    /// <summary>Takes a font that was read already before it reads another.</summary>
    private FontFace? Search(int codePoint)
    {
        foreach ((_, FontFace? face) in _read)
        {
            if (face?.FindGlyph(codePoint) is > 0)
                return face;
        }
        foreach (SystemFontFile file in _files ??= ReadFiles())
        {
            if (!file.Has(codePoint) || _read.Exists(known => known.File == file))
                continue;
            FontFace? face = TryRead(file.Path, static path => FontFace.Read(path));
            _read.Add((file, face));
            if (face?.FindGlyph(codePoint) is > 0)
                return face;
        }
        return null;
    }

    /// <summary>All of them, plain and small ones first.</summary>
    private List<SystemFontFile> ReadFiles()
    {
        EnumerationOptions everywhere = new() { RecurseSubdirectories = true, MaxRecursionDepth = 8, IgnoreInaccessible = true };
        return [.. folders.Where(Directory.Exists)
            .SelectMany(folder => TryRead(folder, path => Directory.GetFiles(path, "*", everywhere)) ?? [])
            .Where(path => Path.GetExtension(path).ToLowerInvariant() is ".ttf" or ".otf" or ".ttc" or ".otc")
            .Select(path => TryRead(path, SystemFontFile.Read)).OfType<SystemFontFile>()
            .OrderBy(file => file.Oddity).ThenBy(file => file.Length)];
    }

    private static T? TryRead<T>(string path, Func<string, T?> read) where T : class
    {
        try
        {
            return read(path);
        }
        catch (Exception error) when (error is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            Log.Warning($"the system's font {path} can't be read: {error.Message}");
            return null;
        }
    }

    private sealed class Delivery : FrameSystem
    {
        public override void BeginFrame()
        {
            while (Found.TryDequeue(out (SystemFonts Fonts, int[] Characters, FontFace?[] Faces) answer))
                answer.Fonts.Deliver(answer.Characters, answer.Faces);
        }
    }
}
