using System.Diagnostics.CodeAnalysis;
using Engine.Rendering.Effects;
using Engine.Rendering.Materials;
using Engine.Rendering.Textures;

namespace Engine.Rendering.Views;

/// <summary>Runs the image effects of a camera: each changes what the last one made.</summary>
/// <remarks>
/// With a software renderer, drawing a whole picture takes as long as half the scene. So neighbours that
/// change each pixel by itself share a pass, the last of which draws straight into the camera's target.
/// </remarks>
internal sealed class ImageEffects
{
    private readonly List<EffectStep> _steps = []; // not drawn yet
    private RenderTexture? _scene; // what the camera drew, if that doesn't stand in the target
    private RenderTexture? _target;
    private Rect _area; // of the target, in whole pixels
    private RenderTexture? _picture;
    private RenderTexture? _small; // which the last step shows
    private bool _isNew; // whether the picture differs from what stands in the target

    public void Run(Camera camera, in ScenePicture scene)
    {
        _scene = scene.Texture;
        if (_scene is null && (camera.GameObject.RenderCalls & RenderCalls.ImageEffect) == 0)
            return;
        (_target, _area) = (camera.TargetTexture, _scene is null ? AreaOf(camera) : scene.Area);
        (_picture, _isNew) = (_scene, _scene is not null);
        try
        {
            RunEach(camera.GameObject.Components);
            DrawSteps(isLast: true);
            if (_isNew)
                Graphics.Place(_picture!, _target, _area);
        }
        finally
        {
            Forget();
        }
    }

    /// <summary>Whether a camera has effects that would change its picture now.</summary>
    public static bool HasAny(Camera camera)
        => (camera.GameObject.RenderCalls & RenderCalls.ImageEffect) != 0 && camera.GameObject.Components.Exists(static component => IsEffect(component, out _));

    private static bool IsEffect(Component component, [NotNullWhen(true)] out ScriptComponent? effect)
    {
        effect = component as ScriptComponent;
        return effect is { IsActiveAndEnabled: true } && (ComponentClass.Of(effect.GetType()).RenderCalls & RenderCalls.ImageEffect) != 0 && effect.HasImageEffect;
    }

    private void RunEach(List<Component> components)
    {
        for (int i = 0; i < components.Count; i++)
        {
            if (!IsEffect(components[i], out ScriptComponent? script))
                continue;
            if (script is StepEffect step)
                Add(step);
            else
                Draw(script);
        }
    }

    private void Add(StepEffect effect)
    {
        if (effect.Material is not { } material)
            return;
        try
        {
            if (effect.Shrinking > 0)
            {
                DrawSteps(isLast: false);
                _small = TakeSmall(effect.Shrinking);
            }
            _steps.Add(new(material, effect.Prepare(_small)));
        }
        catch (Exception error)
        {
            Log.Exception(error, effect);
            if (_steps.Count > 0)
                return; // an earlier step still looks at the small picture
            RenderTexture.ReleaseTemporary(_small);
            _small = null;
        }
    }

    private void Draw(ScriptComponent effect)
    {
        DrawSteps(isLast: false);
        RenderTexture picture = TakePicture(), next = RenderTexture.GetTemporary(picture.Width, picture.Height, 0, picture.Format);
        int drawn = next.PictureVersion;
        effect.CallImageEffect(picture, next);
        if (next.PictureVersion == drawn) // an effect that draws nothing leaves the picture as it is
            RenderTexture.ReleaseTemporary(next);
        else
            Replace(next);
    }

    private void DrawSteps(bool isLast)
    {
        if (_steps.Count == 0)
            return;
        (RenderTexture? target, Rect area) = (_target, _area);
        if (!_isNew && _steps.TrueForAll(static step => step.IsBlended))
        {
            foreach (EffectStep step in _steps)
                Graphics.DrawOver(target, area, step.Material, step.Pass);
            Forget();
            return;
        }
        RenderTexture picture = TakePicture();
        RenderTexture? next = isLast ? null : RenderTexture.GetTemporary(picture.Width, picture.Height, 0, picture.Format);
        if (next is not null)
            (target, area) = (next, Graphics.WholeOf(next));
        if (_steps is [{ IsBlended: false } only])
            Graphics.Draw(picture, target, area, only.Material, only.Pass);
        else
            MergedSteps.Draw(_steps, picture, target, area);
        if (next is null)
            Forget();
        else
            Replace(next);
    }

    private RenderTexture TakePicture()
    {
        if (_picture is not null)
            return _picture;
        RenderTextureFormat format = _target is { Format: RenderTextureFormat.ARGBHalf } ? RenderTextureFormat.ARGBHalf : RenderTextureFormat.Default;
        _picture = RenderTexture.GetTemporary(Math.Max((int)_area.Width, 1), Math.Max((int)_area.Height, 1), 0, format);
        Graphics.Device.Copy(_target, _area, _picture, Graphics.WholeOf(_picture));
        return _picture;
    }

    /// <summary>Makes a picture of half or a quarter of the size in which every pixel counts.</summary>
    private RenderTexture TakeSmall(int shrinking)
    {
        RenderTexture picture = TakePicture();
        RenderTexture small = RenderTexture.GetTemporary(Math.Max(picture.Width / shrinking, 1), Math.Max(picture.Height / shrinking, 1));
        Graphics.Draw(picture, small, Graphics.WholeOf(small), shrinking == 4 ? BuiltInMaterials.Quarter : BuiltInMaterials.Copy, pass: 0);
        return small;
    }

    private void Replace(RenderTexture next)
    {
        Release();
        (_picture, _isNew) = (next, true);
    }

    /// <summary>What stands in the target is the picture again.</summary>
    private void Forget()
    {
        Release();
        (_picture, _isNew) = (null, false);
    }

    private void Release()
    {
        if (_picture != _scene) // whose depth later effects still see
            RenderTexture.ReleaseTemporary(_picture);
        RenderTexture.ReleaseTemporary(_small);
        _small = null;
        _steps.Clear();
    }

    /// <summary>Where the camera's picture lies within the target, in whole pixels.</summary>
    private static Rect AreaOf(Camera camera)
    {
        Rect area = camera.PixelRect.Intersect(Graphics.WholeOf(camera.TargetTexture));
        return Rect.FromMinMax(new(MathF.Round(area.XMin), MathF.Round(area.YMin)), new(MathF.Round(area.XMax), MathF.Round(area.YMax)));
    }
}
