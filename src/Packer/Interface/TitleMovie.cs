using System.Diagnostics;
using Packer.Painting;

namespace Packer.Interface;

/// <summary>The short movie of the first launch: a morning over the island.</summary>
internal static class TitleMovie
{
    private const int Width = 960;
    private const int Height = 540;
    private const int FramesPerSecond = 20;
    private const float Length = 3.6f; // seconds

    /// <summary>Makes the movie unless it is there.</summary>
    /// <remarks>Needs the program ffmpeg; without it the game has no movie and says so itself.</remarks>
    public static void AddTo(MadeFolder folder)
    {
        string target = folder.PathOf("streamingassets/title.mp4"), unfinished = folder.PathOf("title.mp4");
        if (File.Exists(target))
            return;
        string fades = $"fade=in:st=0:d=0.8,fade=out:st={Length - 0.6f}:d=0.6";
        ProcessStartInfo start = new("ffmpeg")
        {
            RedirectStandardInput = true,
            ArgumentList =
            {
                "-y", "-loglevel", "error", "-f", "rawvideo", "-pixel_format", "rgba", "-video_size", $"{Width}x{Height}",
                "-framerate", $"{FramesPerSecond}", "-i", "-", "-vf", fades, "-pix_fmt", "yuv420p", "-preset", "veryfast", "-crf", "20", unfinished,
            },
        };
        try
        {
            using Process encoder = Process.Start(start)!;
            Picture title = InterfaceArt.Logo(Width * 2 / 3, Height / 3);
            Picture still = IslePainting.PaintStill(Width, Height);
            using (Stream frames = encoder.StandardInput.BaseStream)
            {
                for (int frame = 0; frame < Length * FramesPerSecond; frame++)
                {
                    float seconds = frame / (float)FramesPerSecond;
                    Picture picture = IslePainting.PaintMoving(still.Copy(), seconds);
                    picture.Lay(title, (Width - title.Width) / 2, Height / 9, opacity: Math.Clamp(seconds - 0.9f, 0f, 1f));
                    frames.Write(picture.ToBytes());
                }
            }
            encoder.WaitForExit();
            if (encoder.ExitCode != 0)
                throw new IOException("ffmpeg has failed");
            File.Move(unfinished, target);
        }
        catch (Exception error) when (error is System.ComponentModel.Win32Exception or IOException)
        {
            File.Delete(unfinished);
            Console.Error.WriteLine($"no title movie: {error.Message}");
        }
    }
}
