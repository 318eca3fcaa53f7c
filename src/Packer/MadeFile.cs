using System.Text;
using Engine.Assets;

namespace Packer;

/// <summary>A file that the packer makes from others, and a note of what it was made from.</summary>
/// <param name="Path">There needn't be a file: the note then says that these sources need none.</param>
/// <param name="Note">The note's file.</param>
/// <param name="Maker">Changes with whatever else the file depends on, such as the program.</param>
internal sealed record MadeFile(string Path, string Note, string Maker)
{
    /// <summary>None when there is no note of this maker, or when somebody has changed, damaged or deleted the file since.</summary>
    public string[]? ReadSources()
        => File.Exists(Note) && File.ReadAllLines(Note) is [string maker, string state, .. string[] sources] && maker == Maker && state == FileState.Of(new(Path)) ? sources : null;

    public void NoteSources(IEnumerable<string> sources)
        => SafeFile.Write(Note, Encoding.UTF8.GetBytes(string.Join('\n', [Maker, FileState.Of(new(Path)), .. sources])));
}
