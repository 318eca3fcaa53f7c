using Client.Core;
using Engine.Rendering.Materials;
using Engine.Rendering.Renderers;
using Engine.Rendering.Textures;
using Engine.Rendering.Views;

namespace Client.Fx.Shadows;

/// <summary>Lets an actor cast a shadow without a shadow map: a camera draws his shape, and a projector throws that onto the ground.</summary>
/// <remarks>The projector and a <see cref="FollowTarget"/> are on the same object, the camera there or below it.</remarks>
[ForScripts]
public sealed class AddProjector : ScriptComponent
{
    private Camera? _camera;
    private Material? _material;

    /// <summary>Bright where the shadow is seen; none: everywhere.</summary>
    public Texture? fadeTex;

    /// <summary>The actor's shape.</summary>
    [NotSaved]
    public RenderTexture? renderTex;

    /// <summary>Gives an actor a shadow.</summary>
    /// <param name="player">The actor; without one nothing changes.</param>
    /// <param name="lightDir">Where the light goes, in degrees.</param>
    /// <param name="textureSize">The edge of the shape's picture, in pixels.</param>
    public void SetProjectorShadow(GameObject? player, Vector3 lightDir, int textureSize)
    {
        if (!player.Exists())
        {
            Log.Error("palyer object is null", this);
            return;
        }
        Follow(player, lightDir);
        Release();
        renderTex = new(textureSize, textureSize, format: RenderTextureFormat.ARGB32) { Name = "target texture" };
        if (FindCamera() is { } camera)
            camera.TargetTexture = renderTex;
        else
            Log.Error("camera for projector is null!", this);
        if (Shader.Find("Lumivale/Shadow_pro") is not { } shader || GetComponent<Projector>() is not { } projector)
            return;
        _material = new(shader) { Name = "projectorMat" };
        _material.SetTexture("_ShadowTex", renderTex);
        if (fadeTex.Exists())
            _material.SetTexture("_FadeTex", fadeTex);
        (projector.Material, projector.Source) = (_material, _camera);
    }

    /// <inheritdoc cref="SetProjectorShadow"/>
    /// <param name="player">The actor; without one nothing changes.</param>
    /// <param name="lightDir">Where the light goes, in degrees.</param>
    /// <param name="textureSize">The edge of the shape's picture, in pixels.</param>
    /// <param name="areaWidth">Metres from the middle to the edge of what is drawn.</param>
    public void SetProjectorShadowWithAreaWidth(GameObject? player, Vector3 lightDir, int textureSize, float areaWidth)
    {
        SetProjectorShadow(player, lightDir, textureSize);
        FindCamera()?.OrthographicSize = areaWidth;
        GetComponent<Projector>()?.OrthographicSize = areaWidth;
    }

    /// <summary>Gives shadows to the other players around an actor.</summary>
    /// <inheritdoc cref="SetProjectorShadowWithAreaWidth"/>
    public void SetProjectorShadowForElsePlayer(GameObject? player, Vector3 lightDir, int textureSize, float areaWidth)
    {
        SetProjectorShadowWithAreaWidth(player, lightDir, textureSize, areaWidth);
        FindCamera()?.CullingMask = Layers.MaskOf(GameLayers.Player);
    }

    /// <param name="shadowIntensity">How dark the shadow is, from 0 to 1.</param>
    /// <param name="maskIntensity">How hard the edge of <see cref="fadeTex"/> is; 0: no shadow at all.</param>
    public void SetShadowIntensity(float shadowIntensity, float maskIntensity)
    {
        if (GetComponent<Projector>()?.Material is not { } material)
            return;
        material.SetFloat("_ShadowIntensity", shadowIntensity);
        material.SetFloat("_MaskIntensity", maskIntensity);
    }

    /// <summary>Takes the shadow to another actor or another light.</summary>
    public void ReSetFollowTarget(GameObject? player, Vector3 lightDir)
    {
        if (player.Exists())
            Follow(player, lightDir);
        else
            Log.Error("palyer object is null in ReSetFollowTarget()", this);
    }

    public override void OnDestroy() => Release();

    private void Follow(GameObject player, Vector3 lightDir)
    {
        if (GetComponent<FollowTarget>() is { } follower)
            (follower.target, follower.lightingDirection) = (player.Transform, lightDir);
    }

    private Camera? FindCamera() => _camera.Exists() ? _camera : _camera = GetComponentInChildren<Camera>(includeInactive: true);

    private void Release()
    {
        _camera.IfExists()?.TargetTexture = null;
        renderTex?.DestroyNow();
        _material?.DestroyNow();
        (renderTex, _material) = (null, null);
    }
}
