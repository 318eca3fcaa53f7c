namespace Engine.Rendering.Textures;

/// <summary>A texture of soft random patches that repeats without seams: for clouds, water and whatever dissolves.</summary>
internal static class NoiseTexture
{
    private const int Size = 512;

    private static Texture2D? _texture;
    private static Task<Color32[]>? _pixels;

    /// <summary>The height of the patches lies in its alpha, their slope along u and v in red and green (half: level).</summary>
    public static Texture2D Get()
    {
        if (!_texture.Exists())
            _texture = Make();
        return _texture;
    }

    /// <summary>Begins with it on other threads, when a shader is read that takes it; surfaces come later.</summary>
    public static void Prepare()
    {
        if (!_texture.Exists())
            _pixels ??= Task.Run(MakePixels);
    }

    private static Texture2D Make()
    {
        Prepare();
        Texture2D texture = new(Size, Size, TextureFormat.RGBA32, mipmaps: false) { Name = "noise" };
        texture.SetPixels(_pixels!.Result);
        texture.Apply(giveUpPixels: true);
        _pixels = null;
        return texture;
    }

    private static Color32[] MakePixels()
    {
        float[] heights = new float[Size * Size];
        float share = 0.5f;
        for (int cells = 4; cells <= Size / 2; cells *= 2, share *= 0.5f)
            AddLayer(heights, cells, share);
        float low = 0f, high = 0f;
        foreach (float height in heights) // Min and Max can't be compiled ahead, which takes as long as half of the rest
            (low, high) = (height < low ? height : low, height > high ? height : high);
        for (int i = 0; i < heights.Length; i++)
            heights[i] = (heights[i] - low) / (high - low);

        const int Step = 6; // pixels, so that a slope means a side of a patch and not its grain
        Color32[] pixels = new Color32[Size * Size];
        for (int y = 0; y < Size; y++)
        {
            ReadOnlySpan<float> row = heights.AsSpan(y * Size, Size), above = heights.AsSpan((y + Step) % Size * Size, Size);
            for (int x = 0; x < Size; x++)
            {
                float height = row[x], alongU = row[(x + Step) % Size] - height, alongV = above[x] - height;
                pixels[y * Size + x] = new Color(alongU * 2f + 0.5f, alongV * 2f + 0.5f, 0f, height);
            }
        }
        return pixels;
    }

    /// <summary>Adds gradient noise: slopes in random directions at the corners of a grid, interpolated in between.</summary>
    private static void AddLayer(float[] heights, int cells, float share)
    {
        Random random = new(cells); // the same texture in every run
        Vector2[] slopes = new Vector2[cells * cells];
        for (int i = 0; i < slopes.Length; i++)
        {
            (float sin, float cos) = MathF.SinCos(random.NextSingle() * MathF.Tau);
            slopes[i] = new(cos, sin);
        }
        int width = Size / cells; // of a cell, in pixels
        (float Place, float Blend)[] within = new (float, float)[width];
        for (int i = 0; i < width; i++)
        {
            float place = (float)i / width;
            within[i] = (place, place * place * (3f - 2f * place));
        }
        for (int y = 0; y < Size; y++)
        {
            (int low, int rowInCell) = Math.DivRem(y, width);
            (float v, float blendV) = within[rowInCell];
            (float Height, float Slope) left = Side(0);
            for (int cell = 0; cell < cells; cell++)
            {
                (float Height, float Slope) right = Side((cell + 1) % cells);
                Span<float> part = heights.AsSpan(y * Size + cell * width, width);
                for (int x = 0; x < part.Length; x++)
                {
                    (float u, float blendU) = within[x];
                    part[x] += Blend(left.Height + left.Slope * u, right.Height + right.Slope * (u - 1f), blendU);
                }
                left = right;
            }

            // What the corners below and above make of this row at a side of a cell.
            (float Height, float Slope) Side(int cell)
            {
                Vector2 lower = slopes[low * cells + cell], upper = slopes[(low + 1) % cells * cells + cell];
                return (share * Blend(lower.Y * v, upper.Y * (v - 1f), blendV), share * Blend(lower.X, upper.X, blendV));
            }
        }
    }

    /// <summary>Like <see cref="float.Lerp"/>, which can't be compiled ahead.</summary>
    private static float Blend(float first, float second, float share) => first + (second - first) * share;
}
