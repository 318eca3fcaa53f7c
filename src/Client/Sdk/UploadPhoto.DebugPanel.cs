using Engine.Assets;
using Engine.Device;
using Engine.UI.Immediate;

namespace Client.Sdk;

/// <remarks>Buttons for whoever tries the photos out on a phone.</remarks>
public sealed partial class UploadPhoto
{
    /// <summary>A picture beside the player's saved data.</summary>
    [NotForScripts]
    public string debugImage = "image.png";

    /// <summary>Where the newest build for testers can be had.</summary>
    [NotForScripts]
    public string installerUrl = "";

    private readonly (string Label, Action Press)[] _buttons;

    [NotForScripts]
    public UploadPhoto() => _buttons =
    [
        ("打开手机相册", OpenAndroidPhotoDir),
        ("打开手机摄像机", OpenAndroidCamera),
        ("加载图片", () => LoadNamed($"file://{AppPaths.PersistentData}/{debugImage}")),
        ("上传图片", () => OnUploadPhoto(debugImage)),
        ("下载图片", () => LoadNamed(PictureUrl)),
        ("跳转网页", () => Browser.Open(installerUrl)),
    ];

    public bool is_debug;

    public void SetApkUrl(string address) => installerUrl = address;

    public override void OnGui()
    {
        if (!is_debug)
            return;
        for (int i = 0; i < _buttons.Length; i++)
        {
            if (ImmediateGui.Button(new(100f, 10f + 46f * i, 220f, 40f), _buttons[i].Label))
                _buttons[i].Press();
        }
        if (_lastImage.Exists())
            ImmediateGui.DrawTexture(new(100f, 300f, 300f, 300f), _lastImage);
    }

    private void LoadNamed(string address)
    {
        Log.Warning("messgae =" + debugImage);
        LoadLastImage(address);
    }
}
