/*
 * Turns a rectangle into the textured quads of a sprite or plain area and appends them to a
 * UIMesh. AddTo picks the way by Type, after taking the sprite's cut-off padding from the
 * rectangle. Sliced and tiled pictures share a grid of four edges per axis, found by FindSlices,
 * whose nine fields are drawn once or repeated. Filled pictures are cut straight or swept in
 * quarter turns around a centre. The value is immutable, so the mesh is all that changes.
 */
using Engine.Rendering.Textures;
using Engine.UI.Elements;

namespace Engine.UI;

/// <summary>How a sprite, or a plain area, fills a rectangle.</summary>
internal readonly record struct SpriteShape
{
    /// <summary>Smaller tiles than these would cost more than they show.</summary>
    private const int MostTiles = 4000;

    /// <summary>
    /// The index is the direction number that Reach understands, so both must keep the same order.
    /// </summary>
    private static readonly Vector2[] Directions = [new(1f, 0f), new(0f, 1f), new(-1f, 0f), new(0f, -1f)]; // counter-clockwise

    /// <summary>None: a plain area.</summary>
    public Sprite? Sprite { get; init; }

    public ImageType Type { get; init; }

    public Color32 Color { get; init; }

    /// <summary>How many pixels of the sprite make one unit of borders and tiles.</summary>
    public float PixelsPerUnit { get; init; }

    public FillMethod FillMethod { get; init; }

    /// <summary>Where a filled picture begins; see <see cref="Elements.FillMethod"/> for the numbers.</summary>
    public int FillOrigin { get; init; }

    public bool FillClockwise { get; init; }

    /// <summary>How much of a filled picture is shown, 0 to 1.</summary>
    public float FillAmount { get; init; }

    /// <summary>
    /// The sprite's place in its texture as fractions: a part 32 pixels wide that begins at pixel
    /// 64 of 256 gives 0.125 from 0.25 on.
    /// </summary>
    private Rect TexCoords
    {
        get
        {
            if (Sprite is null)
                return new(0f, 0f, 1f, 1f);
            Vector2 size = new(Sprite.Texture.Width, Sprite.Texture.Height);
            return new(Sprite.TextureRect.Min / size, Sprite.TextureRect.Size / size);
        }
    }

    public void AddTo(UIMesh mesh, Rect rect)
    {
        // A sliced picture without a sprite or border, and a tiled one without a sprite, match
        // none of the guarded cases and become a single stretched quad.
        switch (Type)
        {
            case ImageType.Filled:
                AddFilled(mesh, DrawingRect(rect), TexCoords);
                break;
            case ImageType.Sliced when Sprite is not null && Sprite.Border != Vector4.Zero:
                AddSliced(mesh, UnstretchedRect(rect, Sprite), Sprite);
                break;
            case ImageType.Tiled when Sprite is not null:
                AddTiled(mesh, UnstretchedRect(rect, Sprite), Sprite);
                break;
            default:
                mesh.AddRect(DrawingRect(rect), TexCoords, Color);
                break;
        }
    }

    /// <summary>The part of the rectangle that the sprite covers, without the edges that were cut off.</summary>
    private Rect DrawingRect(Rect rect)
    {
        if (Sprite is null)
            return rect;
        Vector2 size = Sprite.Rect.Size;
        // Padding is left, bottom, right, top in pixels of the whole sprite, and stretches with
        // it. For a sprite 100 wide with 10 cut off at the left and 20 at the right, a rectangle
        // from 0 to 200 is drawn from 20 to 160.
        Vector2 low = new Vector2(Sprite.Padding.X, Sprite.Padding.Y) / size;
        Vector2 high = Vector2.One - new Vector2(Sprite.Padding.Z, Sprite.Padding.W) / size;
        return Rect.FromMinMax(rect.Min + rect.Size * low, rect.Min + rect.Size * high);
    }

    /// <summary>As <see cref="DrawingRect"/>, for kinds whose edges keep their width.</summary>
    private Rect UnstretchedRect(Rect rect, Sprite sprite)
    {
        Vector4 padding = sprite.Padding / PixelsPerUnit;
        // Both limits keep the size from turning negative when the padding needs more than there
        // is: a width of 10 with paddings of 8 and 6 gives 8 for both edges, hence no width.
        Vector2 low = Vector2.Min(rect.Min + new Vector2(padding.X, padding.Y), rect.Max);
        return Rect.FromMinMax(low, Vector2.Max(rect.Max - new Vector2(padding.Z, padding.W), low));
    }

    /// <summary>The edges of the nine slices, in the rectangle and in the texture; narrow rectangles squeeze the borders.</summary>
    private void FindSlices(Rect rect, Sprite sprite, Span<Vector2> positions, Span<Vector2> texCoords)
    {
        Rect texture = TexCoords;
        Vector2 textureSize = new(sprite.Texture.Width, sprite.Texture.Height);
        Vector2 low = new(sprite.Border.X, sprite.Border.Y), high = new(sprite.Border.Z, sprite.Border.W);
        Vector2 sum = (low + high) / PixelsPerUnit;
        // Each axis shrinks by itself, and only when its two borders don't fit. With borders of 8
        // and 12 units in a width of 10 the factor is 0.5, so they become 4 and 6 and meet without
        // overlapping. The texture edges below aren't squeezed, so the whole border remains
        // visible.
        Vector2 squeeze = new(
            sum.X > rect.Width && sum.X > 0f ? rect.Width / sum.X : 1f,
            sum.Y > rect.Height && sum.Y > 0f ? rect.Height / sum.Y : 1f);
        Vector2 scale = squeeze / PixelsPerUnit;
        positions[0] = rect.Min;
        positions[1] = rect.Min + low * scale;
        positions[2] = rect.Max - high * scale;
        positions[3] = rect.Max;
        texCoords[0] = texture.Min;
        texCoords[1] = texture.Min + low / textureSize;
        texCoords[2] = texture.Max - high / textureSize;
        texCoords[3] = texture.Max;
    }

    private void AddSliced(UIMesh mesh, Rect rect, Sprite sprite)
    {
        Span<Vector2> positions = stackalloc Vector2[4], texCoords = stackalloc Vector2[4];
        FindSlices(rect, sprite, positions, texCoords);
        for (int column = 0; column < 3; column++)
        {
            for (int row = 0; row < 3; row++)
            {
                // Borders of zero and squeezed middles leave fields without area, which need no
                // quad.
                if (Part(positions, column, row) is { Width: > 0f, Height: > 0f } part)
                    mesh.AddRect(part, Part(texCoords, column, row), Color);
            }
        }
    }

    private void AddTiled(UIMesh mesh, Rect rect, Sprite sprite)
    {
        Span<Vector2> positions = stackalloc Vector2[4], texCoords = stackalloc Vector2[4];
        FindSlices(rect, sprite, positions, texCoords);
        Vector2 inner = sprite.TextureRect.Size - new Vector2(sprite.Border.X + sprite.Border.Z, sprite.Border.Y + sprite.Border.W);
        Vector2 tile = inner / PixelsPerUnit, room = positions[2] - positions[1];
        // Counts the tiles of the middle field: a room of 100 by 50 with tiles of 10 by 10 needs
        // 10 * 5 = 50.
        float count = MathF.Max(MathF.Ceiling(room.X / tile.X), 1f) * MathF.Max(MathF.Ceiling(room.Y / tile.Y), 1f);
        // The negated comparison also catches NaN, which 0 / 0 gives when room and tile are both
        // empty. A negative tile would pass as a count of 1, hence the separate checks.
        if (!(count <= MostTiles) || tile.X <= 0f || tile.Y <= 0f)
            tile = room; // stretched rather than a mesh without end
        for (int column = 0; column < 3; column++)
        {
            for (int row = 0; row < 3; row++)
            {
                Rect area = Part(positions, column, row), texture = Part(texCoords, column, row);
                // Corners are drawn once, edges repeat only along their length, and the middle
                // repeats both ways.
                AddTiles(mesh, area, texture, new(column == 1 ? tile.X : area.Width, row == 1 ? tile.Y : area.Height));
            }
        }
    }

    private void AddTiles(UIMesh mesh, Rect area, Rect texture, Vector2 tile)
    {
        // Fields that pass have a tile size above zero on both axes, which the division and the
        // loops' steps below rely on.
        if (area.Width <= 0f || area.Height <= 0f)
            return;
        // The small margin keeps rounding in the repeated addition from adding a sliver of a tile
        // at the end.
        for (float y = area.YMin; y < area.YMax - 0.001f; y += tile.Y)
        {
            float height = MathF.Min(tile.Y, area.YMax - y);
            for (float x = area.XMin; x < area.XMax - 0.001f; x += tile.X)
            {
                // The last tile is cut, not squeezed: a width of 25 with tiles of 10 gives 10, 10
                // and 5, the last with half of the texture's width.
                float width = MathF.Min(tile.X, area.XMax - x);
                mesh.AddRect(new(x, y, width, height), new(texture.Min, texture.Size * new Vector2(width, height) / tile), Color);
            }
        }
    }

    /// <summary>
    /// Field n lies between edges n and n + 1, so column and row go from 0 to 2.
    /// </summary>
    private static Rect Part(ReadOnlySpan<Vector2> edges, int column, int row)
        => Rect.FromMinMax(new(edges[column].X, edges[row].Y), new(edges[column + 1].X, edges[row + 1].Y));

    private void AddFilled(UIMesh mesh, Rect rect, Rect texCoords)
    {
        if (FillAmount <= 0f)
            return;
        if (FillAmount >= 1f)
        {
            mesh.AddRect(rect, texCoords, Color);
            return;
        }
        if (FillMethod is FillMethod.Horizontal or FillMethod.Vertical)
        {
            // Rectangle and texture are cut by the same fractions, so the picture is uncovered
            // without being stretched. A horizontal amount of 0.25 from origin 1 starts at 0.75
            // and shows the right quarter.
            Vector2 size = FillMethod == FillMethod.Horizontal ? new(FillAmount, 1f) : new(1f, FillAmount);
            Vector2 start = FillOrigin == 1 ? Vector2.One - size : Vector2.Zero;
            mesh.AddRect(new(rect.Min + rect.Size * start, rect.Size * size), new(texCoords.Min + texCoords.Size * start, texCoords.Size * size), Color);
            return;
        }

        // The turn goes through quarters, each between two directions from the centre to the edges. The numbers of the
        // directions count clockwise turns from the first origin on.
        int origin = FillOrigin & 3;
        (Vector2 center, int first, int quarters) = FillMethod switch
        {
            FillMethod.Radial90 => (new Vector2(origin >= 2 ? 1f : 0f, origin is 1 or 2 ? 1f : 0f), 1 - origin, 1),
            FillMethod.Radial180 => (new Vector2(0.5f) - Directions[1 - origin & 3] * 0.5f, 2 - origin, 2),
            _ => (new Vector2(0.5f), 3 + origin, 4),
        };
        // Direction numbers grow counter-clockwise, so a clockwise turn counts down.
        int step = FillClockwise ? -1 : 1;
        // The opposite turn covers the same arc from its other end: Radial180 with origin 0 goes
        // left, up, right when clockwise and starts at 2 - 2 = 0, right, otherwise. Negative
        // numbers are fine, since Reach masks them.
        if (!FillClockwise)
            first -= quarters;
        for (int quarter = 0; quarter < quarters; quarter++)
        {
            // Spreads the amount over the quarters in turn: 0.6 of four is 2.4, which gives them
            // 1, 1, 0.4 and 0.
            float amount = Scalar.Clamp01(FillAmount * quarters - quarter);
            if (amount > 0f)
                AddQuarter(mesh, rect, texCoords, center, Reach(center, first + step * quarter), Reach(center, first + step * (quarter + 1)), amount);
        }
    }

    /// <summary>From a point of the unit square straight to its edge.</summary>
    private static Vector2 Reach(Vector2 from, int direction) => (direction & 3) switch
    {
        0 => new(1f - from.X, 0f),
        1 => new(0f, 1f - from.Y),
        2 => new(-from.X, 0f),
        _ => new(0f, -from.Y),
    };

    /// <summary>Adds the part of a quarter that a ray sweeps on its way from one side to the other.</summary>
    private void AddQuarter(UIMesh mesh, Rect rect, Rect texCoords, Vector2 center, Vector2 from, Vector2 to, float amount)
    {
        // The angle belongs to a square quarter that is stretched afterwards, so at 0.5 the ray
        // meets the corner whatever the proportions. Up to there it ends on the edge beyond
        // "from", and corner and end coincide, leaving a triangle. Past it the corner is included
        // and the end moves along the other edge towards "to".
        float angle = amount * MathF.PI / 2f;
        (Vector2 corner, Vector2 end) = amount <= 0.5f
            ? (from + to * MathF.Tan(angle), from + to * MathF.Tan(angle))
            : (from + to, from / MathF.Tan(angle) + to);
        // A local function in a struct can't reach instance members, so At needs this copy.
        Color32 color = Color;
        mesh.AddQuad(At(center), At(center + from), At(center + corner), At(center + end));

        UIVertex At(Vector2 point) => new(new(rect.Min + rect.Size * point, 0f), color, texCoords.Min + texCoords.Size * point);
    }
}
