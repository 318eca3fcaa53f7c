namespace Client.Skills.Drops;

/// <summary>The templates of drops by item id, and objects made of them that wait for their next use.</summary>
/// <param name="root">Carries all the objects.</param>
internal sealed class DropCache(Transform root)
{
    private readonly Dictionary<int, GameObject> _templates = [];
    private readonly Dictionary<int, Queue<GameObject>> _waiting = [];

    /// <summary>The most objects of an id that wait.</summary>
    public int Limit { get; set; } = 30;

    public void AddTemplate(int id, GameObject? template)
    {
        if (template.Exists())
            _templates[id] = template;
    }

    public GameObject? Get(int id)
    {
        if (_waiting.TryGetValue(id, out Queue<GameObject>? queue))
        {
            while (queue.TryDequeue(out GameObject? waiting))
            {
                if (waiting.Exists())
                    return waiting;
            }
        }
        if (!_templates.TryGetValue(id, out GameObject? template) || !template.Exists())
        {
            Log.Error($"找不到预设资源：{id}");
            return null;
        }
        GameObject made = template.Clone(root);
        made.Name = $"{id}_{made.Name}";
        return made;
    }

    public void Put(int id, GameObject target)
    {
        if (!target.Exists())
            return;
        Queue<GameObject> queue = _waiting.GetOrMake(id);
        if (queue.Count >= Limit)
        {
            target.Destroy();
            return;
        }
        target.SetActive(false);
        queue.Enqueue(target);
    }

    /// <summary>Forgets the templates too.</summary>
    public void Clear()
    {
        foreach (GameObject waiting in _waiting.Values.SelectMany(queue => queue))
            waiting.Destroy();
        _waiting.Clear();
        _templates.Clear();
    }
}
