using Packer.Painting;

namespace Packer.Interface;

/// <summary>The pictures of the start and of the interface.</summary>
internal static class Screens
{
    public static void AddTo(MadeFolder folder)
    {
        Picture morning = IslePainting.PaintMoving(IslePainting.PaintStill(1920, 1080), seconds: 2f);
        folder.Add("builtin/eui/morning.png", morning);
        folder.Add("streamingassets/loading.png", morning);
        folder.Add("arts/ui/bay.png", IslePainting.PaintMoving(IslePainting.PaintStill(640, 360), seconds: 2f));
    }
}
