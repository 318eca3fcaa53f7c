using System.Diagnostics;
using Packer;

// Packs a content folder into the packages that the game reads: packer CONTENT TARGET
if (args.Length != 2)
{
    Console.Error.WriteLine("usage: packer CONTENT TARGET");
    return 2;
}
try
{
    Stopwatch clock = Stopwatch.StartNew();
    ContentTree content = new(args[0]);
    List<string> packed = PackageBuilder.PackChanged(content, args[1]);
    if (packed.Count > 0)
        Console.WriteLine($"packed {string.Join(", ", packed)} in {clock.Elapsed.TotalSeconds:0.0} s");
    return 0;
}
catch (Exception error) when (error is ContentException or IOException or UnauthorizedAccessException)
{
    Console.Error.WriteLine($"error: {error.Message}");
    return 1;
}
