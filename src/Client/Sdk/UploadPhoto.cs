using System.Collections;
using Engine;
using Engine.Rendering.Textures;
using Engine.Web;

namespace Client.Sdk;

/// <summary>Loads the pictures of players, and others from the web or the disk.</summary>
public sealed class UploadPhoto : ScriptComponent
{
    /// <summary>Loads a picture from an address ("file://" and a path for one on the disk) and hands it over.</summary>
    public void DownLoadTextureWithCallback(string address, Action<Texture2D> completion)
    {
        Log.Warning(" DownLoadPhoto = " + address);
        StartRoutine(DownLoad(address, completion));
    }

    private static IEnumerator DownLoad(string address, Action<Texture2D> completion)
    {
        using WebRequest request = WebRequest.Get(address);
        yield return request;
        Texture2D texture = new(4, 4);
        if (request.HasFailed)
            Log.Warning($"the picture {address} can't be loaded: {request.Error}");
        else
            texture.LoadImage(request.Bytes);
        completion(texture);
    }
}
