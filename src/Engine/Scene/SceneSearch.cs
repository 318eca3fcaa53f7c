using System.Runtime.InteropServices;

namespace Engine.Scene;

/// <summary>Finds objects of the scene. Names that were found before, and those that nobody has, need no walk.</summary>
internal sealed class SceneSearch(SiblingList roots)
{
    private readonly Dictionary<string, GameObject> _lastFound = [];
    private readonly Dictionary<string, int> _activeNames = []; // how many active objects have each

    /// <summary>Notes that an active object with a name has come (1) or gone (-1).</summary>
    public void CountName(string name, int change)
    {
        ref int count = ref CollectionsMarshal.GetValueRefOrAddDefault(_activeNames, name, out _);
        count += change;
        if (count <= 0)
            _activeNames.Remove(name);
    }

    public GameObject? ByName(string name)
    {
        if (name.Contains('/'))
            return ByPath(name);
        if (_lastFound.TryGetValue(name, out GameObject? last) && last.Exists() && last.ActiveInHierarchy && last.Name == name)
            return last;
        GameObject? found = _activeNames.ContainsKey(name) ? First(name, static (candidate, name) => candidate.Name == name) : null;
        if (found is null)
            _lastFound.Remove(name);
        else
            _lastFound[name] = found;
        return found;
    }

    /// <summary>The first active object with a name or tag, in the order of the tree.</summary>
    public GameObject? First(string wanted, Func<GameObject, string, bool> has)
    {
        foreach (Transform root in roots)
        {
            if (Below(root.GameObject, wanted, has) is { } found)
                return found;
        }
        return null;
    }

    private static GameObject? Below(GameObject candidate, string wanted, Func<GameObject, string, bool> has)
    {
        if (!candidate.ActiveInHierarchy || !candidate.Exists())
            return null;
        if (has(candidate, wanted))
            return candidate;
        foreach (Transform child in candidate.Transform.Children)
        {
            if (Below(child.GameObject, wanted, has) is { } found)
                return found;
        }
        return null;
    }

    private GameObject? ByPath(string path)
    {
        ReadOnlySpan<char> rest = path.AsSpan().TrimStart('/');
        int slash = rest.IndexOf('/');
        ReadOnlySpan<char> top = slash < 0 ? rest : rest[..slash];
        if (!_activeNames.GetAlternateLookup<ReadOnlySpan<char>>().ContainsKey(top))
            return null;
        foreach (Transform root in roots)
        {
            if (!top.SequenceEqual(root.Name))
                continue;
            Transform? found = slash < 0 ? root : root.Find(rest[(slash + 1)..]);
            if (found is not null && found.GameObject.ActiveInHierarchy && found.Exists())
                return found.GameObject;
        }
        return null;
    }
}
