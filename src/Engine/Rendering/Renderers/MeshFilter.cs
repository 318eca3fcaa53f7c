using Engine.Rendering.Meshes;
using Engine.Scene.Saving;

namespace Engine.Rendering.Renderers;

/// <summary>Gives an object its mesh; a <see cref="MeshRenderer"/> beside it draws that.</summary>
[ForScripts]
public sealed class MeshFilter : Component
{
    private bool _isOwn;

    /// <summary>The mesh as it is, used by others too.</summary>
    [Saved]
    public Mesh? SharedMesh
    {
        get;
        set
        {
            field = value;
            _isOwn = false;
            TellRenderers();
        }
    }

    /// <summary>The mesh, a copy of this object's own from the first access on.</summary>
    public Mesh Mesh
    {
        get
        {
            if (!_isOwn || !SharedMesh.Exists())
            {
                SharedMesh = SharedMesh.Exists() ? SharedMesh.Copy() : new();
                _isOwn = true;
            }
            return SharedMesh;
        }
        set
        {
            SharedMesh = value;
            _isOwn = true;
        }
    }

    internal override void MarkDestroyed()
    {
        base.MarkDestroyed();
        TellRenderers();
    }

    private void TellRenderers()
    {
        if (!IsGone)
            GameObject.TellRenderers();
    }
}
