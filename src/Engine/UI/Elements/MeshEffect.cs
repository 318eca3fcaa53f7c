namespace Engine.UI.Elements;

/// <summary>Changes the mesh of the graphic on the same object each time that is rebuilt.</summary>
/// <remarks>Effects run in the order of the components, disabled ones too: they have to ask <see cref="UIComponent.IsActive"/>.</remarks>
[ForScripts]
public abstract class MeshEffect : UIComponent
{
    public Graphic? Graphic => field.Exists() ? field : field = GetComponent<Graphic>();

    public abstract void ModifyMesh(UIMesh mesh);

    public override void OnEnable() => Graphic?.SetVerticesDirty();

    public override void OnDisable() => Graphic?.SetVerticesDirty();

    public override void OnAnimationApplied() => Graphic?.SetVerticesDirty();

    /// <summary>Changes a setting and has the mesh rebuilt.</summary>
    protected void Set<T>(ref T field, T value)
    {
        if (Fields.Change(ref field, value))
            Graphic?.SetVerticesDirty();
    }
}
