using Client.Settings;
using Engine.Assets;
using Engine.Rendering.Textures;
using Engine.Rendering.Views;

namespace Client.Sdk.Android;

/// <summary>Stands for a phone's camera. It takes a picture of the game's world, and the album holds the last one.</summary>
internal static class SimulatedCamera
{
    private const int Size = 256; // pixels
    private const float Zoom = 3f; // the player stands in the middle of the picture, but far away

    private static string PhotoFile => Path.Combine(AppPaths.PersistentData, "photo.png");

    /// <param name="how">"takePhoto" for the camera, "takeSave" for the album.</param>
    public static void Open(string how)
    {
        if (SimulatedPhone.Answer != PhoneAnswer.Success)
        {
            Log.Info("[simulated] no photo was taken");
            return;
        }
        if (how == "takePhoto" && Camera.Main is { } camera)
            SafeFile.Write(PhotoFile, Take(camera));
        if (File.Exists(PhotoFile))
            Messages.Post(ClientHost.Instance.GameObject.Name, nameof(UploadPhoto.OnUploadPhoto), "file://" + PhotoFile);
        else
            Log.Info("[simulated] there is no photo yet");
    }

    private static byte[] Take(Camera camera)
    {
        RenderTexture film = RenderTexture.GetTemporary(Size, Size, 24);
        (RenderTexture? target, RenderTexture? active, float fieldOfView) = (camera.TargetTexture, RenderTexture.Active, camera.FieldOfView);
        Texture2D picture = new(Size, Size, TextureFormat.RGB24, mipmaps: false);
        try
        {
            (camera.TargetTexture, camera.FieldOfView) = (film, fieldOfView / Zoom);
            camera.Render();
            RenderTexture.Active = film;
            picture.ReadPixels(new(0f, 0f, Size, Size));
            return picture.EncodeToPng();
        }
        finally
        {
            (camera.TargetTexture, RenderTexture.Active, camera.FieldOfView) = (target, active, fieldOfView);
            RenderTexture.ReleaseTemporary(film);
            picture.Destroy();
        }
    }
}
