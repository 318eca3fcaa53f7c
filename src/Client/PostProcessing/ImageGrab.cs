using Engine.Rendering;
using Engine.Rendering.Materials;
using Engine.Rendering.Textures;

namespace Client.PostProcessing;

/// <summary>Takes a small copy of what the camera sees, for shaders that show something of it ("_MYGrabTextures").</summary>
[ForScripts]
public sealed class ImageGrab : ScriptComponent
{
    /// <summary>By how much the copy is smaller.</summary>
    private const int Shrinking = 8;

    /// <summary>Whether the next drawing takes a copy.</summary>
    public bool EnableGrab;

    private RenderTexture? _copy;

    /// <summary>Gives the last copy, or none, and asks for a new one. Setting none gives the copy back.</summary>
    public RenderTexture? tempRtLowB
    {
        get
        {
            EnableGrab = true;
            return _copy.Exists() ? _copy : null;
        }
        set
        {
            if (value is not null)
                return;
            EnableGrab = false;
            Release();
        }
    }

    public override bool HasImageEffect => EnableGrab;

    public override void OnCreate() => EnableGrab = true;

    /// <summary>Leaves the camera's own picture as it is.</summary>
    public override void OnImageEffect(RenderTexture source, RenderTexture target)
    {
        EnableGrab = false;
        int width = Math.Max(source.Width / Shrinking, 1), height = Math.Max(source.Height / Shrinking, 1);
        if (!_copy.Exists() || (_copy.Width, _copy.Height) != (width, height))
        {
            Release();
            _copy = RenderTexture.GetTemporary(width, height);
        }
        Graphics.Copy(source, _copy);
        Shader.SetGlobalTexture("_MYGrabTextures", _copy);
    }

    public override void OnDestroy() => Release();

    private void Release()
    {
        RenderTexture.ReleaseTemporary(_copy);
        _copy = null;
    }
}
