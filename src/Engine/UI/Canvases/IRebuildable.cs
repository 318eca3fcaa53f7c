namespace Engine.UI.Canvases;

/// <summary>Something that is brought up to date with the user interface, see <see cref="Rebuilds"/>.</summary>
public interface IRebuildable
{
    Transform Transform { get; }

    void Rebuild(RebuildStage stage);

    /// <summary>Runs once the layout is done.</summary>
    void LayoutComplete();

    /// <summary>Runs once the meshes are done.</summary>
    void GraphicUpdateComplete();
}
