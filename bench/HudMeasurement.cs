using Client.UI.Hud;
using Engine.Maths;
using Engine.Rendering.Views;
using Engine.UI;
using Engine.UI.Canvases;
using Engine.UI.Elements;
using Engine.UI.Fonts;
using Engine.WKit;
using Engine.WKit.Panels;
using Engine.WKit.Widgets;

namespace Bench;

public sealed class HudMeasurement : Measurement
{
    private const int Labels = 100;

    private static readonly string[] Numbers = [.. Enumerable.Range(100, 50).Select(number => number.ToString())];

    public override void Run(Report report)
    {
        MeasureCombatTexts(report);
        MeasureLabels(report);
    }

    private static void MeasureCombatTexts(Report report)
    {
        using World world = new();
        GameObject canvas = new("canvas", typeof(Canvas));
        EUIPateTextComponent.hudTextPrefab = MakeTemplate(canvas.Transform);
        HUDText5[] actors = [.. Enumerable.Range(0, 10).Select(_ => Add(canvas.Transform, "texts", typeof(RectTransform), typeof(HUDText5)).GetComponent<HUDText5>()!)];
        int frame = 0;
        for (int i = 0; i < 200; i++)
            Show();
        report.Time("frame with a new combat text, 50 a second on 10 actors", "0 B", 1, Show);

        void Show()
        {
            actors[frame % actors.Length].Add(
                Numbers[frame++ % Numbers.Length], "", 30, 1f, 0f, 100f, false, "", frame % 5 == 0, 0f, 0f, 1.5f, 0.1f, 0.3f, 0.3f,
                1f, 1f, 1f, 1f, 1f, 0.5f, 0f, 1f, 6);
            world.RunFrame(0.02f);
        }
    }

    private static void MeasureLabels(Report report)
    {
        using World world = new();
        GameObject root = new("root", typeof(WKRoot), typeof(WKPanel));
        Camera camera = new GameObject("camera").AddComponent<Camera>(), own = new GameObject("own").AddComponent<Camera>();
        (own.IsOrthographic, own.OrthographicSize, own.NearPlane, own.FarPlane) = (true, 1f, -2f, 2f);
        (HUDFollowTarget.gameCamera, HUDFollowTarget.uiCamera) = (camera, own);
        for (int i = 0; i < Labels; i++)
        {
            GameObject label = WKTools.AddChild(root);
            WKLabel text = WKTools.AddWidget<WKLabel>(label);
            (text.Font, text.Text, text.Overflow) = (Font.Default, "Traveller", LabelOverflow.ResizeFreely);
            Transform target = new GameObject("target").Transform;
            target.Position = new(i % 10 - 5f, i / 10 - 5f, 20f);
            label.AddComponent<HUDFollowTarget>().target = target;
        }
        int frame = 0;
        for (int i = 0; i < Labels; i++)
            Move();
        report.Time($"frame in which {Labels} names follow their people", "0 B", 1, Move);

        void Move()
        {
            camera.Transform.Position = new(MathF.Sin(++frame * 0.1f), 0f, 0f);
            world.RunFrame(0.016f);
        }
    }

    private static GameObject MakeTemplate(Transform parent)
    {
        GameObject template = Add(parent, "template", typeof(RectTransform));
        Transform group = Add(template.Transform, "canvasgroup", typeof(RectTransform), typeof(CanvasGroup)).Transform;
        Add(group, "effect", typeof(Image));
        Add(group, "crit", typeof(Image));
        Transform text = Add(Add(group, "textroot", typeof(RectTransform)).Transform, "text", typeof(Text), typeof(Gradient)).Transform;
        Add(text, "textLine", typeof(Text));
        return template;
    }

    private static GameObject Add(Transform parent, string name, params Type[] components)
    {
        GameObject added = new(name, components);
        added.Transform.SetParent(parent, keepWorldPlacement: false);
        return added;
    }
}
