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
        float low = heights.Min(), range = heights.Max() - low;
        for (int i = 0; i < heights.Length; i++)
            heights[i] = (heights[i] - low) / range;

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
        for (int y = 0; y < Size; y++)
        {
            (int low, int rowInCell) = Math.DivRem(y, width);
            float v = (float)rowInCell / width, blendV = Smooth(v);
            ReadOnlySpan<Vector2> below = slopes.AsSpan(low * cells, cells), above = slopes.AsSpan((low + 1) % cells * cells, cells);
            for (int left = 0; left < cells; left++)
            {
                int right = (left + 1) % cells;
                Vector2 lowerLeft = below[left], lowerRight = below[right], upperLeft = above[left], upperRight = above[right];
                Span<float> part = heights.AsSpan(y * Size + left * width, width);
                for (int x = 0; x < part.Length; x++)
                {
                    float u = (float)x / width, blendU = Smooth(u);
                    float lower = Blend(lowerLeft.X * u + lowerLeft.Y * v, lowerRight.X * (u - 1f) + lowerRight.Y * v, blendU);
                    float upper = Blend(upperLeft.X * u + upperLeft.Y * (v - 1f), upperRight.X * (u - 1f) + upperRight.Y * (v - 1f), blendU);
                    part[x] += share * Blend(lower, upper, blendV);
                }
            }
        }
    }

    private static float Smooth(float value) => value * value * (3f - 2f * value);

    /// <summary>Like <see cref="float.Lerp"/>, which can't be compiled ahead.</summary>
    private static float Blend(float first, float second, float share) => first + (second - first) * share;
}
