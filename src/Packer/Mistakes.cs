using System.Collections.Concurrent;

namespace Packer;

/// <summary>Gathers what is wrong with the content, so that one run names it all.</summary>
public sealed class Mistakes
{
    private const string Separator = "\nerror: ";

    private readonly ConcurrentBag<string> _found = [];

    public bool Any => !_found.IsEmpty;

    public void Add(string mistake) => _found.Add(mistake);

    /// <summary>Takes a step, and notes what hinders it: others can go on. Any thread may call it.</summary>
    public void Gather(Action step)
    {
        try
        {
            step();
        }
        catch (Exception error) when (error is ContentException or InvalidDataException or IOException or UnauthorizedAccessException)
        {
            foreach (string mistake in error.Message.Split(Separator))
                Add(mistake);
        }
    }

    /// <exception cref="ContentException">Names them all, each once.</exception>
    public void ThrowIfAny()
    {
        if (Any)
            throw new ContentException(string.Join(Separator, _found.Distinct().Order(StringComparer.Ordinal)));
    }
}
