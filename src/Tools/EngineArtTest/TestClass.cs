namespace Tools.EngineArtTest;

/// <summary>Has a value of each common kind, to see whether files keep them.</summary>
[Serializable]
public sealed class TestClass
{
    public string myString = "";
    public GameObject? go;
    public string go_id = "";
    public Vector3 somePosition;
    public Color color;
    public int[] myArray = [2, 43, 12];
}
