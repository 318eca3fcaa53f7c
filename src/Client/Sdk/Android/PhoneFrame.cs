/*
 * Draws a phone's case over the game and a panel that changes SimulatedPhone and the store. Show
 * puts the component on an object that outlives scene loads, and OnGui then draws everything anew
 * at each call. It must set _scale first, because the drawing methods multiply their sizes by it.
 * DrawPanel sets _row to the top of the panel and each DrawRow moves it down, so the order of the
 * calls is the order on the screen.
 */
using Client.Settings;
using Engine.Device;
using Engine.Rendering.Textures;
using Engine.UI.Immediate;
using Engine.UI.Layout;

namespace Client.Sdk.Android;

/// <summary>The simulated phone around the game's picture. A key on its right side opens what a developer can decide.</summary>
internal sealed class PhoneFrame : ScriptComponent
{
    private const float UsualSide = 720f; // the shorter one of the screen, in pixels; the sizes below are for it
    private const float Border = 10f, Corner = 30f, Notch = 180f;
    private const float Row = 34f, Gap = 6f, PanelWidth = 300f;
    private const int CornerPixels = 64;

    private static readonly Color Case = new(0.03f, 0.03f, 0.04f, 1f);

    private readonly GuiStyle _text = new() { Alignment = TextAnchor.MiddleCenter };
    private Texture2D? _corners; // a square of the case with a round hole
    private bool _isOpen;
    private float _scale;
    private float _row; // where the next one of the panel begins

    public static void Show() => new GameObject("Phone") { SurvivesSceneLoads = true }.AddComponent<PhoneFrame>();

    public override void OnDestroy() => _corners?.Destroy();

    public override void OnGui()
    {
        // A screen of 1920 by 1080 gives 1.5, so the border of 10 becomes 15 pixels.
        _scale = Math.Min(Screen.Width, Screen.Height) / UsualSide;
        _text.FontSize = (int)(16f * _scale);
        _text.Corner = 6f * _scale;
        DrawCase();
        float key = 70f * _scale;
        // Drawn after the case, since it covers part of the right border. A press flips the state
        // before the check below, so the panel opens or goes in the same pass.
        if (ImmediateGui.Button(new(Screen.Width - 22f * _scale, (Screen.Height - key) / 2f, 22f * _scale, key), _isOpen ? "›" : "‹", _text))
            _isOpen = !_isOpen;
        if (_isOpen)
            DrawPanel();
    }

    private void DrawCase()
    {
        float width = Screen.Width, height = Screen.Height, border = Border * _scale, corner = Corner * _scale;
        ImmediateGui.Fill(new(0f, 0f, width, border), Case);
        ImmediateGui.Fill(new(0f, height - border, width, border), Case);
        ImmediateGui.Fill(new(0f, 0f, border, height), Case);
        ImmediateGui.Fill(new(width - border, 0f, border, height), Case);
        // The cut-out begins left of the screen, at -20 for a scale of 1, so that its rounding of
        // 15 shows only on the right; its right edge comes to exactly CutOutHeight, which is not
        // scaled here.
        if (SimulatedPhone.HasNotch)
            ImmediateGui.Fill(new(border - corner, (height - Notch * _scale) / 2f, SimulatedPhone.CutOutHeight + corner - border, Notch * _scale), Case, corner / 2f);
        // Made when first needed and kept, so the 4096 pixels are not computed at each drawing.
        if (!_corners.Exists())
            _corners = MakeCorners();
        for (int i = 0; i < 4; i++)
        {
            bool isRight = i % 2 == 1, isLow = i / 2 == 1;
            Rect area = new(isRight ? width - border - corner : border, isLow ? height - border - corner : border, corner, corner);
            // Each corner shows its own quarter of the texture. The texture's rows count from the
            // bottom, so a low corner takes the half that starts at 0.
            ImmediateGui.DrawTexture(area, _corners, new(isRight ? 0.5f : 0f, isLow ? 0f : 0.5f, 0.5f, 0.5f));
        }
    }

    private void DrawPanel()
    {
        // Must match the number of DrawRow calls below, as the height comes from it: 7 * 40 + 6 =
        // 286 at a scale of 1.
        const int Rows = 7;
        float height = (Rows * (Row + Gap) + Gap) * _scale;
        _row = (Screen.Height - height) / 2f;
        ImmediateGui.Fill(new(Screen.Width - (PanelWidth + 30f) * _scale, _row, PanelWidth * _scale, height), Case with { A = 0.92f }, 10f * _scale);
        _row += Gap * _scale;
        DrawRow(("Calls to the phone end with", null));
        DrawRow(Choice(PhoneAnswer.Success), Choice(PhoneAnswer.Failure), Choice(PhoneAnswer.Cancel));
        DrawRow(($"Store: {ClientHost.Instance.proxySDK}", () => ChannelSdk.Change(SimulatedStore.NextChannel(ClientHost.Instance.proxySDK))));
        DrawRow(("Switch account", SimulatedPhone.SwitchLogin), ("Real name", SimulatedPhone.ReportRealName));
        DrawRow((SimulatedPhone.IsOnMobileData ? "Network: mobile data" : "Network: as this machine", () => SimulatedPhone.IsOnMobileData = !SimulatedPhone.IsOnMobileData));
        DrawRow((SimulatedPhone.HasNotch ? "Display: with a cut-out" : "Display: whole", () => SimulatedPhone.HasNotch = !SimulatedPhone.HasNotch));
        DrawRow(($"Last call: {SimulatedStore.Current.LastCall}", null));

        static (string, Action?) Choice(PhoneAnswer answer)
            => (SimulatedPhone.Answer == answer ? $"[{answer}]" : $"{answer}", () => SimulatedPhone.Answer = answer);
    }

    /// <param name="cells">Side by side; one that does nothing is a text.</param>
    private void DrawRow(params ReadOnlySpan<(string Text, Action? Press)> cells)
    {
        // Three cells at a scale of 1 get (300 - 6) / 3 = 98 each, of which 92 are drawn and 6 are
        // the gap to the next.
        float gap = Gap * _scale, width = (PanelWidth * _scale - gap) / cells.Length;
        float x = Screen.Width - (PanelWidth + 30f) * _scale + gap;
        foreach ((string text, Action? press) in cells)
        {
            Rect area = new(x, _row, width - gap, Row * _scale);
            if (press is null)
                ImmediateGui.Label(area, text, _text);
            else if (ImmediateGui.Button(area, text, _text))
                press();
            x += width;
        }
        _row += (Row + Gap) * _scale;
    }

    private static Texture2D MakeCorners()
    {
        const float Radius = CornerPixels / 2f;
        Color32[] pixels = new Color32[CornerPixels * CornerPixels];
        for (int i = 0; i < pixels.Length; i++)
        {
            float distance = Vector2.Distance(new(i % CornerPixels + 0.5f, i / CornerPixels + 0.5f), new(Radius));
            // Alpha is 0 up to 31 pixels from the centre and 1 from 32 on; the pixel between
            // softens the edge.
            pixels[i] = Case with { A = Math.Clamp(distance - Radius + 1f, 0f, 1f) };
        }
        Texture2D texture = new(CornerPixels, CornerPixels, TextureFormat.RGBA32, mipmaps: false) { Name = "phone", Wrap = TextureWrap.Clamp };
        texture.SetPixels(pixels);
        texture.Apply(giveUpPixels: true);
        return texture;
    }
}
