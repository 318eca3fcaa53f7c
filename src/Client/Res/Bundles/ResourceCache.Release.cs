using System.Collections;
using System.Text;

namespace Client.Res.Bundles;

/// <summary>What closes bundles, and what keeps them open.</summary>
public sealed partial class ResourceCache
{
    private const float SweepInterval = 1.359f; // seconds

    private readonly HashSet<string> _dontReleasePaths = [];
    private readonly List<EngineObject> _keptAssets = [];
    private List<ResourceCacheEntry> _delayReleaseList = [];
    private int _pauseCount;

    /// <summary>The entries with an open bundle that may be released, least recently used first.</summary>
    private readonly LinkedList<ResourceCacheEntry> _recent = [];

    /// <summary>Names a resource whose bundle and asset stay in memory.</summary>
    public static void AddDontReleaseResPath(string path) => Instance._dontReleasePaths.Add(NormalizePath(path));

    /// <summary>Holds back new asynchronous loads until as many calls of <see cref="ResumeAsyncLoading"/>.</summary>
    public static void PauseAsyncLoading() => Instance._pauseCount++;

    public static void ResumeAsyncLoading() => Instance._pauseCount--;

    /// <summary>Forgets all resources but those that requests under way need.</summary>
    /// <remarks>Opened a second time, a bundle would take the place of the one that those requests rely on.</remarks>
    public static void Clear()
    {
        ResourceCache cache = Instance;
        cache._keptAssets.Clear();
        HashSet<ResourceCacheEntry> needed = [];
        foreach (ResourceCacheEntry entry in cache._entries.Values)
        {
            if (entry.DependedLoadingCount > 0 && needed.Add(entry))
                entry.ForEachDependency(dependency => needed.Add(dependency));
        }
        cache._delayReleaseList.RemoveAll(entry => !needed.Contains(entry));
        foreach (ResourceCacheEntry entry in cache._entries.Values.Where(entry => !needed.Contains(entry)).ToList())
        {
            entry.Recent.List?.Remove(entry.Recent);
            cache._entries.Remove(entry.Path);
            entry.UnloadBundle();
        }
    }

    public static void PrintCachedBundles()
    {
        StringBuilder paths = new();
        foreach (ResourceCacheEntry entry in Instance._entries.Values)
        {
            if (entry.Bundle is not null)
                paths.Append(entry.Path).Append('\n');
        }
        Log.Warning($"Cached Bundle: \n{paths}");
    }

    public static int CountCachedAssets(Func<EngineObject, bool> predicate)
        => Instance._entries.Values.Count(entry => entry.GetAsset() is { } asset && predicate(asset));

    internal int CountOpenBundles() => _entries.Values.Count(entry => entry.Bundle is not null);

    internal int CountHeldEntries() => _entries.Values.Count(entry => entry.DependedLoadingCount > 0);

    /// <summary>Closes the bundles whose assets have been delivered; those that a load needs again wait for the next release.</summary>
    public void ReleaseDelayCacheBundle()
    {
        Log.Warning($"ReleaseDelayCacheBundle count ={_delayReleaseList.Count}");
        List<ResourceCacheEntry> needed = [];
        foreach (ResourceCacheEntry entry in _delayReleaseList)
        {
            if (entry.DependedLoadingCount == 0)
                entry.UnloadBundle();
            else
                needed.Add(entry);
        }
        _delayReleaseList = needed;
    }

    /// <summary>Whether an entry has been unused for so long, with so many others cached, that its bundle should go.</summary>
    internal static bool ShouldSweep(int age, int recentCount)
    {
        const int youngest = 20, fewest = 50; // frames, entries
        const double ageScale = 2380.0, countScale = 50.0, threshold = 0.618;
        return age >= youngest && recentCount >= fewest
            && (age - youngest) / ageScale * ((recentCount - fewest) / countScale) > threshold;
    }

    /// <summary>Offers a resource and all that it needs for the next release.</summary>
    private void QueueBundleRelease(string path)
    {
        if (!_entries.TryGetValue(path, out ResourceCacheEntry? resource))
            return;
        Offer(resource);
        resource.ForEachDependency(Offer);

        void Offer(ResourceCacheEntry entry)
        {
            if (entry.Header is null || entry.DependedLoadingCount > 0 || IsNeverRelease(entry))
                return;
            if (entry.Bundle is not null)
                LogLoading($"UnloadResPack: {entry.Path}@ {Clock.RealTime}");
            _delayReleaseList.Add(entry);
        }
    }

    private bool IsNeverRelease(ResourceCacheEntry entry)
        => entry.Header is { } header && (header.flags & BundleHeaderReader.NeverRelease) != 0
            || _dontReleasePaths.Contains(entry.Path);

    private void ListAsRecent(ResourceCacheEntry entry)
    {
        entry.Recent.List?.Remove(entry.Recent);
        if (IsNeverRelease(entry))
            return;
        entry.LastUseFrame = Clock.FrameCount;
        _recent.AddLast(entry.Recent);
    }

    /// <summary>Notes that a resource, and with it all that it needs, is in use.</summary>
    private void TouchEntry(ResourceCacheEntry resource)
    {
        Touch(resource);
        resource.ForEachDependency(Touch);

        void Touch(ResourceCacheEntry entry)
        {
            if (entry.Recent.List is not null)
                ListAsRecent(entry);
        }
    }

    private IEnumerator SweepForEver()
    {
        while (true)
        {
            Sweep(Clock.FrameCount);
            yield return Wait.Seconds(SweepInterval);
        }
    }

    private void Sweep(int frame)
    {
        for (LinkedListNode<ResourceCacheEntry>? node = _recent.First, next; node is not null; node = next)
        {
            next = node.Next;
            ResourceCacheEntry entry = node.Value;
            if (entry.DependedLoadingCount == 0)
            {
                if (entry.Bundle is not null && !ShouldSweep(frame - entry.LastUseFrame, _recent.Count))
                    return; // those behind are more recent
                entry.UnloadBundle();
                _recent.Remove(node);
            }
        }
    }
}
