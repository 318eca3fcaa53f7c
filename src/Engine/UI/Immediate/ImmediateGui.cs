using Engine.Input;
using Engine.Rendering;
using Engine.Rendering.Drawing;
using Engine.Rendering.Materials;
using Engine.Rendering.Textures;
using Engine.UI.Elements;
using Engine.UI.Fonts;
using Engine.UI.Layout;

namespace Engine.UI.Immediate;

/// <summary>Draws texts, pictures and buttons on top of everything, for one frame, from <see cref="ScriptComponent.OnGui"/>.</summary>
/// <remarks>Places are in pixels from the upper left corner of the screen.</remarks>
public static class ImmediateGui
{
    private static readonly GuiStyle LabelStyle = new();
    private static readonly GuiStyle ButtonStyle = new() { Alignment = TextAnchor.MiddleCenter };

    /// <summary>Everything is multiplied with it; white again in each frame.</summary>
    public static Color Color { get => Now.Color; set => Now.Color = value; }

    /// <summary>Texts are multiplied with it too; white again in each frame.</summary>
    public static Color ContentColor { get => Now.ContentColor; set => Now.ContentColor = value; }

    /// <summary>Whether Escape was pressed in this frame, for whoever has taken the input.</summary>
    public static bool EscapeWentDown => Input.PanelEscapeWentDown;

    private static PlayerInput Input => World.Current.Input;

    private static State Now => World.Current.System<State>();

    /// <summary>Keeps clicks, drags and keys from everything else, in each frame that asks for it.</summary>
    public static void TakeInput() => Input.TakeForPanel();

    public static void Label(Rect area, string text, GuiStyle? style = null) => DrawText(area, text, style ?? LabelStyle);

    /// <summary>Draws a button. Presses on it reach nothing behind it.</summary>
    /// <returns>Whether it was clicked in this frame.</returns>
    public static bool Button(Rect area, string text, GuiStyle? style = null)
    {
        State now = Now;
        PlayerInput input = Input;
        int control = now.Control++;
        input.KeepForPanel(new(area.X, Graphics.Device.Height - area.YMax, area.Width, area.Height));
        Vector2 mouse = new(input.PanelPointer.X, Graphics.Device.Height - input.PanelPointer.Y);
        bool isInside = area.Contains(mouse);
        if (isInside && input.PanelButtonWentDown)
            now.Pressed = control;
        bool isPressed = now.Pressed == control, isClicked = isPressed && isInside && input.PanelButtonWentUp;
        if (isPressed && input.PanelButtonWentUp)
            now.Pressed = -1;
        style ??= ButtonStyle;
        Color lighter = Color.Lerp(style.ButtonColor, Color.White, 0.12f), darker = Color.Lerp(style.ButtonColor, Color.Black, 0.1f);
        Fill(area, isPressed && isInside ? darker : isInside ? lighter : style.ButtonColor, style.Corner);
        DrawText(area, text, style);
        return isClicked;
    }

    /// <summary>The height that a text needs in an area of some width.</summary>
    public static float HeightOf(string text, float width, GuiStyle? style = null)
        => Now.Generator.GetPreferredHeight(text, SettingsFor(style ?? LabelStyle, new(width, 0f)));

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

    /// <param name="part">What to show of it, in texture coordinates.</param>
    public static void DrawTexture(Rect area, Texture texture, Rect part) => DrawArea(area, part, texture, Color.White);

    internal static void Begin()
    {
        State now = Now;
        now.PageCount = now.Control = 0;
        now.Color = now.ContentColor = Color.White;
    }

    /// <summary>Adds what was drawn in this frame.</summary>
    internal static void Draw(DrawList list)
    {
        State now = Now;
        for (int i = 0; i < now.PageCount; i++)
        {
            GuiPage page = now.Pages[i];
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
        Font = Font.Default,
        FontSize = style.FontSize,
        FontStyle = style.FontStyle,
        Color = style.TextColor * Color * ContentColor,
        RichText = true,
        Alignment = style.Alignment,
        VerticalOverflow = VerticalOverflow.Overflow,
        Extents = size,
    };

    private static void DrawText(Rect area, string text, GuiStyle style)
    {
        if (string.IsNullOrEmpty(text))
            return;
        TextSettings settings = SettingsFor(style, area.Size);
        TextGenerator generator = Now.Generator;
        generator.Generate(text, settings);
        UIMesh mesh = PageFor(settings.Font!.Texture);
        Vector3 position = new(MathF.Round(area.XMin), MathF.Round(Graphics.Device.Height - area.YMax), 0f);
        ReadOnlySpan<UIVertex> vertices = generator.Vertices;
        Span<UIVertex> quad = stackalloc UIVertex[4];
        for (int i = 0; i < vertices.Length - 4; i += 4)
        {
            if (vertices[i].Position == vertices[i + 2].Position)
                continue;
            for (int corner = 0; corner < 4; corner++)
                quad[corner] = vertices[i + corner] with { Position = vertices[i + corner].Position + position };
            mesh.AddQuad(quad);
        }
    }

    private static void DrawArea(Rect area, Rect texCoords, Texture texture, Color color)
        => PageFor(texture).AddRect(new(area.XMin, Graphics.Device.Height - area.YMax, area.Width, area.Height), texCoords, color * Color);

    private static UIMesh PageFor(Texture texture)
    {
        State now = Now;
        if (now.PageCount > 0 && now.Pages[now.PageCount - 1].Texture == texture)
            return now.Pages[now.PageCount - 1].Triangles;
        if (now.PageCount == now.Pages.Count)
            now.Pages.Add(new());
        GuiPage page = now.Pages[now.PageCount++];
        page.Texture = texture;
        page.Triangles.Clear();
        return page.Triangles;
    }

    private sealed class State : WorldSystem
    {
        public readonly List<GuiPage> Pages = []; // more than are in use; the rest waits for its next use
        public int PageCount;
        public int Control; // counts the buttons of this frame
        public int Pressed = -1; // the button that the mouse went down on
        public Color Color = Color.White, ContentColor = Color.White;

        public TextGenerator Generator => field ??= new();
    }
}
