/*
 * Keeps one background dialog under the EUI root while the client updates. Creating it again while
 * it exists does nothing; destroying it also forgets the reference, so that a later call can make
 * a new one. With CustomRes or in a store review, the dialog's picture is replaced by loading.png
 * from the streaming assets, which loads asynchronously.
 */
using Client.Core;
using Client.Sdk;
using Client.Settings;
using Client.UI;
using Engine.UI.Elements;

namespace Client.App;

/// <remarks>The picture behind the update, until the scripts take it away.</remarks>
public sealed partial class EntryPoint
{
    private const string LoadingPicture = "loading.png";

    private GameObject? _updateBackgroundDialog;

    public void CreateGameUpdateBackgroundDialog()
    {
        if (_updateBackgroundDialog.Exists())
            return;
        string path = isIosReview ? "ios_review/eui/prefab/main_bg" : "eui/prefab/main_bg";
        _updateBackgroundDialog = Instantiate(path, GUIRoot.GetEUIRootObj());
        if (_updateBackgroundDialog.Exists() && (CustomRes || isIosReview))
            ShowLoadingPicture(_updateBackgroundDialog);
    }

    public void ShowGameUpdateBackgroundDialog(bool on)
    {
        // Without a dialog the call has no effect, and the wish isn't kept for one made later.
        if (_updateBackgroundDialog.Exists())
            _updateBackgroundDialog.SetActive(on);
    }

    public void DestroyGameUpdateBackgroundDialog()
    {
        if (_updateBackgroundDialog.Exists())
            _updateBackgroundDialog.Destroy();
        _updateBackgroundDialog = null;
    }

    /// <summary>Puts this build's own picture in place of the usual one, which doesn't show in the meantime.</summary>
    private void ShowLoadingPicture(GameObject dialog)
    {
        RawImage? picture = CommonUtil.FindChild(dialog, "bg")?.GetComponent<RawImage>();
        // A prefab without a RawImage on its child "bg" keeps its own look.
        if (!picture.Exists())
            return;
        picture.Enabled = false;
        GameObject.GetOrAddComponent<UploadPhoto>().DownLoadTextureWithCallback(
            "file://" + StreamingAssetHelper.MakePath(LoadingPicture),
            texture =>
            {
                // The load ends later, and the dialog may have been destroyed by then.
                if (!picture.Exists())
                    return;
                picture.Texture = texture;
                picture.Enabled = true;
            });
    }
}
