namespace Client.UI.Hud;

/// <summary>Objects with floating texts, lent to the actors that have some to show.</summary>
internal sealed class HudHolders<T>(string name, params Type[] components) where T : FloatingTexts
{
    private Transform? _parked; // the parent of those that nobody has

    public T Take(Transform root)
    {
        if (_parked.Exists() && _parked.ChildCount > 0)
        {
            Transform holder = _parked.GetChild(0);
            holder.SetParent(root, keepWorldPlacement: false);
            return holder.GameObject.GetComponent<T>()!;
        }
        GameObject made = new(name, components) { Layer = root.GameObject.Layer };
        made.SetActive(false);
        made.Transform.SetParent(root, keepWorldPlacement: false);
        return made.AddComponent<T>();
    }

    public void Return(T texts)
    {
        texts.Clear();
        _parked = _parked.IfExists() ?? new GameObject("HudTextCache").Transform;
        texts.GameObject.SetActive(false);
        texts.Transform.SetParent(_parked, keepWorldPlacement: false);
    }
}
