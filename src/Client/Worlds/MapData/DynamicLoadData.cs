namespace Client.Worlds.MapData;

/// <summary>An object that a map loads while somebody is near.</summary>
[ForScripts]
public sealed class DynamicLoadData
{
    public int guid;

    /// <summary>The cell of the map's grid that it stands in, row by row.</summary>
    public int gridIndex;

    public bool isLightMap;

    /// <summary>One of many that look the same.</summary>
    public bool isInstance;

    public DynamicObjType objType;

    public Vector3 position;
    public Quaternion rotation = Quaternion.Identity;
    public Vector3 scale = Vector3.One;

    /// <summary>The template that it is a copy of.</summary>
    public string path = "";

    public Vector3 boundCenter, boundSize;

    public RendererData[]? renderDatas;
}
