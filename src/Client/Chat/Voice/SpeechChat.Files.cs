using Client.Core;
using Client.Core.Files;
using Engine.Assets;

namespace Client.Chat.Voice;

/// <summary>Files in which the scripts keep messages.</summary>
public sealed partial class SpeechChat
{
    /// <summary>The usual size of what precedes the samples of a WAV file.</summary>
    private const int WaveHeaderSize = 44;

    /// <summary>Compresses a file of 16-bit samples.</summary>
    /// <param name="path">The file.</param>
    /// <param name="header">1: it has the header of a WAV file.</param>
    public static ByteArray? ReadSoundData(string path, int header) => ReadSoundData(path, header, AudioCode.CompressPcm);

    /// <summary>As <see cref="ReadSoundData(string, int)"/>, for a codec that isn't here: the file is looked at, and the result is nil.</summary>
    public static ByteArray? opus_ReadSoundData(string path, int header, int codecParameter) => ReadSoundData(path, header, _ => null);

    /// <summary>Writes a file, and makes its folder.</summary>
    public static bool WriteFile(byte[]? data, string path)
    {
        if (data is null)
            return false;
        try
        {
            SafeFile.Write(path, data);
            return true;
        }
        catch (Exception error) when (IsFileError(error))
        {
            Log.Warning($"WriteFile Exception {path},reason:{error.Message}");
            return false;
        }
    }

    public static ByteArray? ReadFile(string path)
    {
        try
        {
            return new(File.ReadAllBytes(path));
        }
        catch (Exception error) when (IsFileError(error))
        {
            Log.Warning($"ReadFile Exception {path},reason:{error.Message}");
            return null;
        }
    }

    /// <summary>Deletes the files of a folder, but not those of the folders in it.</summary>
    /// <returns>False when there is no such folder, or a file stays.</returns>
    public static bool EmptyFolder(string path)
    {
        if (!Directory.Exists(path))
            return false;
        string problem = "Access Directory Exception", current = path;
        try
        {
            string[] files = Directory.GetFiles(path);
            problem = "Delete File Exception";
            foreach (string file in files)
                File.Delete(current = file);
            return true;
        }
        catch (Exception error) when (IsFileError(error))
        {
            Log.Warning($"{problem} {current},reason:{error.Message}");
            return false;
        }
    }

    private static unsafe ByteArray? ReadSoundData(string path, int header, Func<ReadOnlySpan<byte>, byte[]?> compress)
    {
        nint address = 0;
        try
        {
            if (!NativeFileReader.ReadSepFileBuffer(path, out address, out int length))
            {
                Log.Info("loader failed to read file with path: " + path);
                return null;
            }
            int start = header == 1 ? WaveHeaderSize : 0;
            if (length <= start)
            {
                Log.Info("size of file is not enough :" + path);
                return null;
            }
            byte[]? message = compress(new((byte*)address + start, length - start));
            Log.Info(message is null ? "rec: null data" : $"rec: compressed data from {length} -> {message.Length}");
            return message is null ? null : new(message);
        }
        finally
        {
            NativeFileReader.ReleaseFileBuffer(address);
        }
    }

    private static bool IsFileError(Exception error)
        => error is IOException or UnauthorizedAccessException or ArgumentException or NotSupportedException;
}
