using System.Buffers.Binary;
using System.Runtime.InteropServices;
using NLayer;
using NVorbis;

namespace Engine.Audio;

/// <summary>Reads sound files of the three kinds that the game uses, told apart by their content.</summary>
internal static class SoundFile
{
    /// <exception cref="InvalidDataException">The file is damaged or of another kind.</exception>
    public static AudioClip Read(ReadOnlySpan<byte> file, string name)
    {
        if (file.StartsWith("RIFF"u8))
            return ReadWave(file, name);
        try
        {
            if (file.StartsWith("OggS"u8))
                return ReadVorbis(file.ToArray(), name);
            if (file.StartsWith("ID3"u8) || (file.Length > 1 && file[0] == 0xFF && (file[1] & 0xE0) == 0xE0))
                return ReadMp3(file.ToArray(), name);
        }
        catch (Exception error) when (error is not InvalidDataException) // the decoders answer damage in any way they like
        {
            throw new InvalidDataException($"the sound is damaged: {error.Message}", error);
        }
        throw new InvalidDataException("neither WAV, OGG nor MP3");
    }

    private static AudioClip ReadWave(ReadOnlySpan<byte> file, string name)
    {
        const int ChunkHeader = 8;
        ReadOnlySpan<byte> format = default;
        for (int at = 12; at + ChunkHeader <= file.Length;)
        {
            ReadOnlySpan<byte> kind = file.Slice(at, 4);
            uint size = BinaryPrimitives.ReadUInt32LittleEndian(file[(at + 4)..]);
            at += ChunkHeader;
            ReadOnlySpan<byte> chunk = file.Slice(at, (int)Math.Min(size, (uint)(file.Length - at)));
            if (kind.SequenceEqual("fmt "u8))
                format = chunk;
            else if (kind.SequenceEqual("data"u8))
                return ReadSamples(format, chunk, name);
            at += chunk.Length + (chunk.Length & 1);
        }
        throw new InvalidDataException("a WAV file without sound");
    }

    private static AudioClip ReadSamples(ReadOnlySpan<byte> format, ReadOnlySpan<byte> data, string name)
    {
        const int Integers = 1, Floats = 3, Extensible = 0xFFFE;
        if (format.Length < 16)
            throw new InvalidDataException("a WAV file without a format");
        int kind = BinaryPrimitives.ReadUInt16LittleEndian(format);
        int channels = BinaryPrimitives.ReadUInt16LittleEndian(format[2..]);
        int frequency = BinaryPrimitives.ReadInt32LittleEndian(format[4..]);
        int bits = BinaryPrimitives.ReadUInt16LittleEndian(format[14..]);
        if (kind == Extensible && format.Length >= 26)
            kind = BinaryPrimitives.ReadUInt16LittleEndian(format[24..]);
        if (channels == 0 || frequency <= 0 || (kind, bits) is not ((Integers, 8 or 16 or 24 or 32) or (Floats, 32)))
            throw new InvalidDataException($"a WAV file of an unknown format ({kind}, {bits} bits, {channels} channels, {frequency} Hz)");
        int size = bits / 8;
        int count = data.Length / (size * channels) * channels;
        if ((kind, bits) == (Integers, 16)) // nearly all are of this kind, and long
            return new(name, MemoryMarshal.Cast<byte, short>(data)[..count].ToArray(), channels, frequency);
        short[] samples = new short[count];
        if (kind == Floats)
            AudioClip.Store(MemoryMarshal.Cast<byte, float>(data)[..count], samples);
        else
        {
            for (int i = 0; i < count; i++)
                samples[i] = bits == 8 ? (short)((data[i] - 128) << 8) : BinaryPrimitives.ReadInt16LittleEndian(data[((i + 1) * size - 2)..]);
        }
        return new(name, samples, channels, frequency);
    }

    private static AudioClip ReadVorbis(byte[] file, string name)
    {
        using VorbisReader reader = new(new DecodedStream(file), closeOnDispose: true);
        return new(name, ReadAll(reader.ReadSamples, reader.TotalSamples * reader.Channels, file.Length), reader.Channels, reader.SampleRate);
    }

    private static AudioClip ReadMp3(byte[] file, string name)
    {
        DropEndlessTags(file);
        using MpegFile reader = new(new DecodedStream(file));
        short[] samples = ReadAll(reader.ReadSamples, reader.Length / sizeof(float), file.Length);
        if (samples.Length == 0)
            throw new InvalidDataException("an MP3 file without sound");
        return new(name, samples, reader.Channels, reader.SampleRate);
    }

    /// <summary>Takes the mark away from tags that claim more than the file holds: the decoder would take memory for all of it.</summary>
    private static void DropEndlessTags(Span<byte> file)
    {
        const int HeaderSize = 10;
        for (int at = 0, next; (next = file[at..].IndexOf("ID3"u8)) >= 0; at += next + 1)
        {
            Span<byte> tag = file[(at + next)..];
            if (tag.Length >= HeaderSize && tag[3] is 2 or 3 or 4 // the versions that there are
                && (tag[6] << 21 | tag[7] << 14 | tag[8] << 7 | tag[9]) > tag.Length - HeaderSize)
                tag[0] = 0;
        }
    }

    /// <param name="read">Fills a part of an array and says how much it was; 0 at the end.</param>
    /// <param name="expected">What the file says of its length; a damaged one may say anything.</param>
    /// <param name="bytes">The size of the file.</param>
    private static short[] ReadAll(Func<float[], int, int, int> read, long expected, long bytes)
    {
        const int MostExpected = 1 << 24, MostInShortFile = 1 << 22, MostPerByte = 2048; // silence takes about a byte for 1,000 samples
        short[] samples = new short[Math.Clamp(expected, 4096, MostExpected)];
        float[] block = new float[4096];
        int length = 0;
        for (int count; (count = read(block, 0, block.Length)) > 0; length += count)
        {
            if (length + count > MostInShortFile + MostPerByte * bytes)
                throw new InvalidDataException($"{bytes} bytes can't hold that much sound");
            if (length + count > samples.Length)
                Array.Resize(ref samples, samples.Length * 2);
            AudioClip.Store(block.AsSpan(0, count), samples.AsSpan(length));
        }
        Array.Resize(ref samples, length);
        return samples;
    }
}
