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
        float HeightAt(int x, int y) => (heights[y % Size * Size + x % Size] - low) / range;

        Color32[] pixels = new Color32[Size * Size];
        Parallel.For(0, Size, y =>
        {
            for (int x = 0; x < Size; x++)
            {
                float height = HeightAt(x, y);
                // Over some pixels, so that a slope means a side of a patch and not its grain.
                float alongU = HeightAt(x + 6, y) - height, alongV = HeightAt(x, y + 6) - height;
                pixels[y * Size + x] = new Color(alongU * 2f + 0.5f, alongV * 2f + 0.5f, 0f, height);
            }
        });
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
        float Corner(int x, int y, float offsetX, float offsetY)
        {
            Vector2 slope = slopes[y % cells * cells + x % cells];
            return slope.X * offsetX + slope.Y * offsetY;
        }
        Parallel.For(0, Size, y =>
        {
            float cellY = (float)y * cells / Size;
            int low = (int)cellY;
            float v = cellY - low, blendV = v * v * (3f - 2f * v);
            for (int x = 0; x < Size; x++)
            {
                float cellX = (float)x * cells / Size;
                int left = (int)cellX;
                float u = cellX - left, blendU = u * u * (3f - 2f * u);
                heights[y * Size + x] += share * float.Lerp(
                    float.Lerp(Corner(left, low, u, v), Corner(left + 1, low, u - 1f, v), blendU),
                    float.Lerp(Corner(left, low + 1, u, v - 1f), Corner(left + 1, low + 1, u - 1f, v - 1f), blendU),
                    blendV);
            }
        });
    }
}
