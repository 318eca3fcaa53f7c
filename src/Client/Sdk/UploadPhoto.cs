using System.Collections;
using System.Text;
using Client.Lua;
using Client.Sdk.Android;
using Engine.Device;
using Engine.Rendering.Textures;
using Engine.Web;

namespace Client.Sdk;

/// <summary>Takes the player's photo for the avatar, and loads those of others and pictures from the disk.</summary>
[ForScripts]
public sealed partial class UploadPhoto : ScriptComponent
{
    /// <summary>Pictures come from other players, so a small file mustn't fill the memory.</summary>
    private const int MostPixels = 2048 * 2048;

    private const int LargestFile = 8 << 20; // bytes

    private static readonly TimeSpan LongestDownload = TimeSpan.FromMinutes(1);

    /// <summary>Where photos are sent to.</summary>
    [NotForScripts]
    public string uploadUrl = "";

    /// <summary>The address of all players' photos, with "/" at its end.</summary>
    [NotForScripts]
    public string imageFolderUrl = "";

    /// <summary>These three tell the image server whose photo it is.</summary>
    [NotForScripts]
    public int serverId = 90001;
    [NotForScripts]
    public string roleId = "100005";
    [NotForScripts]
    public int imageNumber = 1;

    private LuaFunctionRef? _uploadCallback;
    private Texture2D? _lastImage;

    private string PictureUrl => $"{imageFolderUrl}{serverId}/{roleId}_{imageNumber}.png";

    /// <summary>Says where the player's photo goes, and who wants to have it once it is there. Only the next photo reaches the function.</summary>
    public void SetUploadAttr(string uploadAddress, string imageFolderAddress, int server, string role, int number, LuaFunctionRef? callback)
    {
        (uploadUrl, imageFolderUrl, serverId, roleId, imageNumber) = (uploadAddress, imageFolderAddress, server, role, number);
        this.Hold(ref _uploadCallback, callback);
    }

    public void OpenAndroidCamera() => TakePhoto("takePhoto");

    /// <summary>Lets the player pick a photo from the album.</summary>
    public void OpenAndroidPhotoDir() => TakePhoto("takeSave");

    /// <summary>The Android application reports that there is a photo.</summary>
    public void OnUploadPhoto(string address)
    {
        Log.Warning("upload =" + address);
        LoadLastImage(address, texture => this.CallHeldOnce(ref _uploadCallback, texture, address));
    }

    /// <summary>The application on an iPhone reports a photo.</summary>
    /// <param name="image">The file's bytes, a letter each.</param>
    public void OnUploadPhotoOnIOS(string image) => StartRoutine(Upload(Encoding.Latin1.GetBytes(image)));

    /// <summary>Loads a picture and gives the function its texture and address.</summary>
    public void DownLoadPhoto(string address, LuaFunctionRef? callback)
    {
        Log.Warning(" DownLoadPhoto = " + address);
        LuaFunctionRef? held = null;
        this.Hold(ref held, callback);
        DownLoadTextureWithCallback(address, texture => this.CallHeldOnce(ref held, texture, address));
    }

    /// <summary>Loads a picture from an address ("file://" and a path for one on the disk) and hands it over.</summary>
    [NotForScripts]
    public void DownLoadTextureWithCallback(string address, Action<Texture2D> completion)
    {
        Log.Warning(" DownLoadPhoto = " + address);
        StartRoutine(Load("DownLoadPhoto =", address, completion));
    }

    public void OpenApkUrl(string address) => Browser.Open(address);

    private static void TakePhoto(string how)
    {
        if (AndroidPlayer.IsPresent)
            AndroidPlayer.CurrentActivity.CallActivity("TakePhoto", how);
        else
            Log.Warning("there is no camera: photos are taken on phones");
    }

    /// <summary>Gives a small white texture when there is no picture, or one that is too large.</summary>
    private static IEnumerator Load(string logTag, string address, Action<Texture2D> completion)
    {
        Log.Warning(logTag + address);
        Texture2D texture = new(4, 4, TextureFormat.DXT1, mipmaps: false);
        using WebRequest? request = Begin(() => WebAddress.TryParse(address, out _)
            ? WebRequest.Get(address, LongestDownload, LargestFile)
            : WebRequest.Get(address));
        if (request is not null)
        {
            yield return request;
            if (request.HasFailed || !texture.LoadImage(request.Bytes, MostPixels))
                Log.Warning($"the picture {address} can't be loaded: {(request.HasFailed ? request.Error : "it is damaged or too large")}");
        }
        completion(texture);
    }

    /// <summary>Starts a request; none when its address is no address at all.</summary>
    private static WebRequest? Begin(Func<WebRequest> send)
    {
        try
        {
            return send();
        }
        catch (ArgumentException error)
        {
            Log.Warning(error.Message);
            return null;
        }
    }

    private void LoadLastImage(string address, Action<Texture2D>? completion = null)
        => StartRoutine(Load("LoadTexture =", address, texture =>
        {
            _lastImage = texture;
            completion?.Invoke(texture);
        }));

    /// <remarks>The photo is loaded back even if the server didn't take the new one: the scripts wait for an answer.</remarks>
    private IEnumerator Upload(byte[] image)
    {
        Log.Warning($"UploadTexture ={uploadUrl},{serverId},{roleId}{imageNumber}");
        using WebRequest? request = Begin(() => WebRequest.Post(uploadUrl, new WebForm()
            .AddText("sid", $"{serverId}")
            .AddText("rid", roleId)
            .AddText("inumber", $"{imageNumber}")
            .AddFile("imgfile", image)));
        if (request is not null)
        {
            yield return request;
            if (request.HasFailed)
                Log.Error(request.Error);
            else
                Log.Warning("Finished Uploading img");
        }
        LoadLastImage(PictureUrl, texture => this.CallHeldOnce(ref _uploadCallback, texture));
    }
}
