using Engine.Input;
using Engine.Rendering;
using Engine.Rendering.Drawing;
using Engine.Rendering.Materials;
using Engine.Rendering.Textures;
using Engine.UI.Elements;
using Engine.UI.Fonts;

namespace Engine.UI.Immediate;

/// <summary>Draws texts, pictures and buttons on top of everything, for one frame, from <see cref="ScriptComponent.OnGui"/>.</summary>
/// <remarks>Places are in pixels from the upper left corner of the screen.</remarks>
public static class ImmediateGui
{
    private static readonly Color ButtonColor = new(0.16f, 0.18f, 0.24f, 0.9f);
    private static readonly Color HoveredColor = new(0.24f, 0.27f, 0.35f, 0.95f);
    private static readonly Color PressedColor = new(0.11f, 0.12f, 0.16f, 0.95f);

    private static readonly TextGenerator Generator = new();
    private static readonly List<GuiPage> Pages = []; // more than are in use; the rest waits for its next use
    private static int _pageCount;
    private static int _control; // counts the buttons of this frame
    private static int _pressed = -1; // the button that the mouse went down on

    public static GuiSkin Skin { get; set; } = new();

    /// <summary>Everything is multiplied with it; white again in each frame.</summary>
    public static Color Color { get; set; } = Color.White;

    /// <summary>Texts are multiplied with it too; white again in each frame.</summary>
    public static Color ContentColor { get; set; } = Color.White;

    /// <summary>Whether Escape was pressed in this frame, for whoever has taken the input.</summary>
    public static bool EscapeWentDown => UserInput.PanelEscapeWentDown;

    /// <summary>Keeps clicks, drags and keys from everything else, in each frame that asks for it.</summary>
    public static void TakeInput() => UserInput.TakeForPanel();

    public static void Label(Rect area, string text, GuiStyle? style = null) => DrawText(area, text, style ?? Skin.Label);

    /// <summary>Draws a button. Presses on it reach nothing behind it.</summary>
    /// <returns>Whether it was clicked in this frame.</returns>
    public static bool Button(Rect area, string text, GuiStyle? style = null)
    {
        int control = _control++;
        UserInput.KeepForPanel(new(area.X, Graphics.Device.Height - area.YMax, area.Width, area.Height));
        Vector2 mouse = new(UserInput.PanelPointer.X, Graphics.Device.Height - UserInput.PanelPointer.Y);
        bool isInside = area.Contains(mouse);
        if (isInside && UserInput.PanelButtonWentDown)
            _pressed = control;
        bool isPressed = _pressed == control, isClicked = isPressed && isInside && UserInput.PanelButtonWentUp;
        if (isPressed && UserInput.PanelButtonWentUp)
            _pressed = -1;
        style ??= Skin.Button;
        Fill(area, isPressed && isInside ? PressedColor : isInside ? HoveredColor : ButtonColor, style.Corner);
        DrawText(area, text, style);
        return isClicked;
    }

    /// <summary>The height that a text needs in an area of some width.</summary>
    public static float HeightOf(string text, float width, GuiStyle? style = null)
        => Generator.GetPreferredHeight(text, SettingsFor(style ?? Skin.Label, new(width, 0f)));

    /// <summary>Fills an area with a colour; its corners may be round, with a radius in pixels.</summary>
    public static void Fill(Rect area, Color color, float corner = 0f)
    {
        if (corner <= 0f)
        {
            DrawArea(area, new(0f, 0f, 1f, 1f), Texture2D.White, color);
            return;
        }
        // Three by three pieces: quarters of the disc in the corners, its middle stretched in between.
        Texture2D disc = Disc.Get();
        ReadOnlySpan<float> x = [area.XMin, area.XMin + corner, area.XMax - corner, area.XMax];
        ReadOnlySpan<float> y = [area.YMin, area.YMin + corner, area.YMax - corner, area.YMax];
        ReadOnlySpan<float> part = [0f, 0.5f, 0.5f, 1f];
        for (int row = 0; row < 3; row++)
        {
            for (int column = 0; column < 3; column++)
            {
                Rect piece = new(x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]);
                Rect texCoords = new(part[column], part[2 - row], part[column + 1] - part[column], part[3 - row] - part[2 - row]);
                DrawArea(piece, texCoords, disc, color);
            }
        }
    }

    public static void DrawTexture(Rect area, Texture texture) => DrawTexture(area, texture, new(0f, 0f, 1f, 1f));

    /// <param name="area">Where to.</param>
    /// <param name="texture">The whole texture.</param>
    /// <param name="part">What to show of it, in texture coordinates.</param>
    public static void DrawTexture(Rect area, Texture texture, Rect part) => DrawArea(area, part, texture, Color.White);

    internal static void Begin()
    {
        _pageCount = _control = 0;
        Color = ContentColor = Color.White;
    }

    /// <summary>Adds what was drawn in this frame.</summary>
    internal static void Draw(DrawList list)
    {
        for (int i = 0; i < _pageCount; i++)
        {
            GuiPage page = Pages[i];
            page.Triangles.CopyTo(page.Mesh);
            page.Properties.SetTexture(Material.MainTextureId, page.Texture);
            list.Add(new()
            {
                Mesh = page.Mesh,
                Material = Graphic.DefaultMaterial,
                Matrix = Matrix4x4.Identity,
                Overrides = page.Properties,
                SortingOrder = short.MaxValue,
                SortPoint = Vector3.Zero,
            });
        }
    }

    private static TextSettings SettingsFor(GuiStyle style, Vector2 size) => new()
    {
        Font = style.Font ?? Font.Default,
        FontSize = style.FontSize,
        FontStyle = style.FontStyle,
        Color = style.TextColor * Color * ContentColor,
        RichText = true,
        Alignment = style.Alignment,
        HorizontalOverflow = style.WordWrap ? HorizontalOverflow.Wrap : HorizontalOverflow.Overflow,
        VerticalOverflow = VerticalOverflow.Overflow,
        Extents = size,
    };

    private static void DrawText(Rect area, string text, GuiStyle style)
    {
        if (string.IsNullOrEmpty(text))
            return;
        TextSettings settings = SettingsFor(style, area.Size);
        Generator.Generate(text, settings);
        UIMesh mesh = PageFor(settings.Font!.Texture);
        Vector3 place = new(MathF.Round(area.XMin), MathF.Round(Graphics.Device.Height - area.YMax), 0f);
        ReadOnlySpan<UIVertex> vertices = Generator.Vertices;
        Span<UIVertex> quad = stackalloc UIVertex[4];
        for (int i = 0; i < vertices.Length - 4; i += 4)
        {
            if (vertices[i].Position == vertices[i + 2].Position)
                continue;
            for (int corner = 0; corner < 4; corner++)
                quad[corner] = vertices[i + corner] with { Position = vertices[i + corner].Position + place };
            mesh.AddQuad(quad);
        }
    }

    private static void DrawArea(Rect area, Rect texCoords, Texture texture, Color color)
        => PageFor(texture).AddRect(new(area.XMin, Graphics.Device.Height - area.YMax, area.Width, area.Height), texCoords, color * Color);

    private static UIMesh PageFor(Texture texture)
    {
        _ = UISystem.Current; // which draws the pages, also where there is no canvas
        if (_pageCount > 0 && Pages[_pageCount - 1].Texture == texture)
            return Pages[_pageCount - 1].Triangles;
        if (_pageCount == Pages.Count)
            Pages.Add(new());
        GuiPage page = Pages[_pageCount++];
        page.Texture = texture;
        page.Triangles.Clear();
        return page.Triangles;
    }
}
