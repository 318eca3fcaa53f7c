using Client.Core;
using Client.Sdk;
using Client.Settings;
using Client.UI;
using Engine.Assets;
using Engine.UI.Elements;

namespace Client.Update.Panels;

/// <summary>The picture behind the update, until the scripts take it away.</summary>
public static class UpdateBackground
{
    private const string Picture = "eui/morning", LoadingPicture = "loading.png";

    private static readonly PerWorld<GameObject?> Dialog = new();

    /// <summary>Begins to read the picture, which is large.</summary>
    public static void Prepare() => BuiltInResources.Prepare(Picture + ".png");

    public static void Create()
    {
        if (Dialog.Value.Exists())
            return;
        ClientHost host = ClientHost.Instance;
        string path = host.isIosReview ? "ios_review/eui/prefab/main_bg" : "eui/prefab/main_bg";
        GameObject? dialog = Dialog.Value = UpdateUiLoader.Instantiate(path, GUIRoot.GetEUIRootObj());
        if (dialog.Exists() && (host.CustomRes || host.isIosReview))
            ShowLoadingPicture(dialog);
    }

    public static void Show(bool on) => Dialog.Value.IfExists()?.SetActive(on);

    /// <summary>Takes it away. Its pictures are the largest ones of the game.</summary>
    public static void Destroy()
    {
        Dialog.Value.IfExists()?.Destroy();
        Dialog.Value = null;
        foreach (string asset in (string[])["eui/prefab/main_bg", Picture, "eui/logo"])
            BuiltInResources.Forget(asset);
    }

    /// <summary>Puts this build's own picture in place of the usual one, which doesn't show in the meantime.</summary>
    private static void ShowLoadingPicture(GameObject dialog)
    {
        RawImage? picture = CommonUtil.FindChild(dialog, "bg")?.GetComponent<RawImage>();
        if (!picture.Exists())
            return;
        picture.Enabled = false;
        ClientHost.Instance.GameObject.GetOrAddComponent<UploadPhoto>().DownLoadTextureWithCallback(
            "file://" + StreamingAssetHelper.MakePath(LoadingPicture),
            texture =>
            {
                if (!picture.Exists())
                    return;
                picture.Texture = texture;
                picture.Enabled = true;
            });
    }
}
