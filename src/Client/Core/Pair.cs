namespace Client.Core;

/// <summary>Keeps two values together.</summary>
public sealed class Pair<TFirst, TSecond>
{
    public TFirst? first;
    public TSecond? second;
}
