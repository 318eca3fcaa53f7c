using Engine.Scene.Saving;

namespace Engine.Collisions;

/// <summary>Ground given by heights; its low corner in x and z stands at the object's place.</summary>
[ForScripts]
public sealed class TerrainCollider : SurfaceCollider
{
    /// <summary>Heights as files have them: row after row, each from low to high x; the rows from low to high z. <see cref="Heights"/> are made of them.</summary>
    [Saved]
    public float[] Points { get; set; } = [];

    /// <summary>How many <see cref="Points"/> a row has.</summary>
    [Saved]
    public int Columns { get; set; }

    /// <summary>What <see cref="Points"/> cover in x and z.</summary>
    [Saved]
    public Vector2 Size { get; set; }

    public HeightField? Heights { get; set => Set(ref field, value); }

    public override void OnCreate()
    {
        if (Points.Length == 0)
            return;
        if (Columns >= 2 && Points.Length >= 2 * Columns)
            Heights = new(Points, Columns, Size);
        else
            Log.Error($"{Points.Length} heights in rows of {Columns} are no terrain", this);
    }

    private protected override Surface? ReadSurface() => Heights;
}
