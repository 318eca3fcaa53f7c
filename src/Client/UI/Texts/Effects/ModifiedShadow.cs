using Engine.UI.Elements;

namespace Client.UI.Texts.Effects;

/// <summary>The base of effects that lay copies of a graphic below it. It draws none itself.</summary>
[ForScripts]
public class ModifiedShadow : Shadow
{
    public override void ModifyMesh(UIMesh mesh)
    {
        if (!IsActive)
            return;
        List<UIVertex> vertices = ModifiedShadowUtil.Get();
        mesh.CopyTriangles(vertices);
        ModifyVertices(vertices);
        mesh.Clear();
        mesh.AddTriangles(vertices);
        ModifiedShadowUtil.Release(vertices);
    }

    /// <summary>Changes the triangles, three vertices each.</summary>
    public virtual void ModifyVertices(List<UIVertex> vertices) { }
}
