using System.Diagnostics;
using Packer;
using Packer.Island;
using Packer.Walking;

// Makes the game folder from the content folder, writing only what has changed: packer CONTENT GAME
if (args.Length != 2)
{
    Console.Error.WriteLine("usage: packer CONTENT GAME");
    return 2;
}
string content = args[0], game = args[1], made = Path.Join(game, "made"); // made: assets that code paints and computes
try
{
    Stopwatch clock = Stopwatch.StartNew();
    MadeContent.Refresh(made);
    GroundBuilder.Refresh(new ContentTree(content, made), made);
    foreach (string folder in new[] { "builtin", "streamingassets" })
        FolderMirror.Update([Path.Join(content, folder), Path.Join(made, folder)], Path.Join(game, folder));
    List<string> packed = PackageBuilder.PackChanged(new ContentTree(content, made), Path.Join(game, "assets"));
    if (packed.Count > 0)
        Console.WriteLine($"packed {string.Join(", ", packed)} in {clock.Elapsed.TotalSeconds:0.0} s");
    return 0;
}
catch (Exception error) when (error is ContentException or IOException or UnauthorizedAccessException)
{
    Console.Error.WriteLine($"error: {error.Message}");
    return 1;
}
