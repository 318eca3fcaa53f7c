using Engine.Rendering.Textures;

namespace Engine.Rendering.Views;

/// <summary>Runs the image effects of a camera: each gets the last one's picture and draws the next.</summary>
internal static class ImageEffects
{
    public static void Run(Camera camera)
    {
        if ((camera.GameObject.RenderCalls & RenderCalls.ImageEffect) == 0)
            return;
        RenderTexture? picture = null;
        int changes = 0;
        List<Component> components = camera.GameObject.Components;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is not ScriptComponent { IsActiveAndEnabled: true } script
                || (ComponentClass.Of(script.GetType()).RenderCalls & RenderCalls.ImageEffect) == 0 || !script.HasImageEffect)
                continue;
            picture ??= TakePicture(camera);
            RenderTexture next = RenderTexture.GetTemporary(picture.Width, picture.Height);
            int drawn = next.DrawCount;
            script.CallImageEffect(picture, next);
            if (next.DrawCount == drawn) // an effect that draws nothing leaves the picture as it is
            {
                RenderTexture.ReleaseTemporary(next);
                continue;
            }
            RenderTexture.ReleaseTemporary(picture);
            picture = next;
            changes++;
        }
        if (changes > 0)
            Graphics.Place(picture!, camera.TargetTexture, AreaOf(camera));
        RenderTexture.ReleaseTemporary(picture);
    }

    private static RenderTexture TakePicture(Camera camera)
    {
        Rect area = AreaOf(camera);
        RenderTexture picture = RenderTexture.GetTemporary(Math.Max((int)area.Width, 1), Math.Max((int)area.Height, 1));
        Graphics.Device.Copy(camera.TargetTexture, area, picture, Graphics.WholeOf(picture));
        return picture;
    }

    /// <summary>Where the camera's picture lies within the target, in whole pixels.</summary>
    private static Rect AreaOf(Camera camera)
    {
        Rect area = camera.PixelRect.Intersect(Graphics.WholeOf(camera.TargetTexture));
        return Rect.FromMinMax(new(MathF.Round(area.XMin), MathF.Round(area.YMin)), new(MathF.Round(area.XMax), MathF.Round(area.YMax)));
    }
}
