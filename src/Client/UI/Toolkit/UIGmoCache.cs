using System.Runtime.CompilerServices;
using Client.Res.Parking;

namespace Client.UI.Toolkit;

/// <summary>Shows as many copies of a template as a screen needs. Copies are kept, so changing the number is cheap.</summary>
[ForScripts]
public sealed class UIGmoCache : ScriptComponent
{
    /// <summary>Whose each copy is. A clone of a cache has those that came along with it, and leaves the others to the first one.</summary>
    private static readonly ConditionalWeakTable<GameObject, UIGmoCache> Owners = [];

    [Saved] private GameObject? _parent;
    [Saved] private GameObject? _prefab;

    [Saved] private List<GameObject> _copies = [];
    [Saved] private int _count;

    /// <summary>Where new copies go.</summary>
    public GameObject? parent { get => _parent.IfExists(); set => _parent = value; }

    /// <summary>What new copies are made of.</summary>
    public GameObject? prefab { get => _prefab.IfExists(); set => _prefab = value; }

    /// <summary>How many copies are shown; they stand right behind the template, or together where that lies elsewhere.</summary>
    public int count
    {
        get => _count;
        set
        {
            _count = Math.Clamp(value, 0, PrefabPool.MostCopies);
            Refresh();
        }
    }

    public override void OnCreate() => prefab?.SetActive(false);

    /// <summary>A copy that is shown, from 0; else none.</summary>
    public GameObject? GetByIndex(int index) => index >= 0 && index < _count && index < _copies.Count ? _copies[index] : null;

    private void Refresh()
    {
        _copies.RemoveAll(copy => !copy.Exists() || (Owners.TryGetValue(copy, out UIGmoCache? other) && other != this));
        while (_copies.Count < _count && prefab is { } source && parent is { } owner)
        {
            GameObject copy = source.Clone(owner.Transform);
            (copy.Transform.LocalPosition, copy.Transform.LocalRotation) = (default, Quaternion.Identity);
            _copies.Add(copy);
        }
        Transform? before = prefab?.Transform;
        for (int i = 0; i < _copies.Count; i++)
        {
            Owners.AddOrUpdate(_copies[i], this);
            _copies[i].SetActive(i < _count);
            Transform copy = _copies[i].Transform;
            if (before?.Parent == copy.Parent)
                copy.SiblingIndex = before!.SiblingIndex + (copy.SiblingIndex > before.SiblingIndex ? 1 : 0);
            before = copy;
        }
    }
}
