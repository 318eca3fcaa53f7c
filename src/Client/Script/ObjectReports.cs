namespace Client.Script;

/// <summary>Numbers the reports on objects that scripts hold, for the names of their files.</summary>
internal sealed class ObjectReports : WorldSystem
{
    private readonly Dictionary<string, int> _counts = [];

    /// <summary>The name of the next report of a kind.</summary>
    public static string NextName(string kind)
    {
        Dictionary<string, int> counts = World.Current.System<ObjectReports>()._counts;
        int number = counts.GetValueOrDefault(kind);
        counts[kind] = number + 1;
        return $"{kind}_{number}.txt";
    }
}
