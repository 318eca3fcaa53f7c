namespace Engine.Rendering;

/// <summary>Runs the image effects of a camera: each gets the last one's picture and draws the next.</summary>
internal static class ImageEffects
{
    public static void Run(Camera camera)
    {
        if ((camera.GameObject.RenderCalls & RenderCalls.ImageEffect) == 0)
            return;
        RenderTexture? picture = null;
        int changes = 0;
        IReadOnlyList<Component> components = camera.GameObject.Components;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is not ScriptComponent { IsActiveAndEnabled: true } script
                || (ComponentClass.Of(script.GetType()).RenderCalls & RenderCalls.ImageEffect) == 0)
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
            Graphics.Device.Copy(picture, Graphics.WholeOf(picture), camera.TargetTexture, camera.PixelRect);
        RenderTexture.ReleaseTemporary(picture);
    }

    private static RenderTexture TakePicture(Camera camera)
    {
        RenderTexture picture = RenderTexture.GetTemporary(camera.PixelWidth, camera.PixelHeight);
        Graphics.Device.Copy(camera.TargetTexture, camera.PixelRect, picture, Graphics.WholeOf(picture));
        return picture;
    }
}
