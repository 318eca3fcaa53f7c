namespace Client.Res.Parking;

/// <summary>Places one clone of a template below its object, when it is created or when a script asks for it.</summary>
[ForScripts]
public sealed class NestedPrefab : Component
{
    public GameObject? prefab;
    public GameObject? instance;
    public bool generated;

    public override void OnCreate()
    {
        if (!generated)
            Generate();
    }

    /// <summary>Replaces the clone.</summary>
    public void Generate()
    {
        Clear();
        generated = true;
        if (!prefab.Exists())
            return;
        instance = prefab.Clone(Transform);
        instance.Name = prefab.Name.ToLowerInvariant();
    }

    public void Clear()
    {
        instance.IfExists()?.DestroyNow();
        instance = null;
        generated = false;
    }
}
