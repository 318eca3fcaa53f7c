using Engine.Maths;
using Engine.UI.Fonts;
using Engine.WKit;
using Engine.WKit.Panels;
using Engine.WKit.Widgets;

namespace Bench;

public sealed class WidgetMeasurement : Measurement
{
    private const int Widgets = 500;
    private const int Texts = 100;

    public override void Run(Report report)
    {
        using World world = new();
        GameObject root = new("root", typeof(WKRoot), typeof(WKPanel));
        WKSprite2D[] sprites = Add<WKSprite2D>(root, Widgets / 2);
        WKLabel[] labels = Add<WKLabel>(root, Widgets / 2);
        Engine.Rendering.Textures.Sprite picture = new(new(32, 32));
        foreach (WKSprite2D sprite in sprites)
            sprite.Sprite = picture;
        foreach (WKLabel label in labels)
            (label.Font, label.Text) = (Font.Default, "Level 12 等级");
        world.RunFrame(0.016f);

        int frame = 0;
        report.Time($"idle frame of a toolkit panel with {Widgets} widgets", "20 us, 0 B", 1, () => world.RunFrame(0.016f));
        report.Time("the same, one label changes each frame", "100 us, 0 B", 1, () =>
        {
            labels[0].Text = ++frame % 2 == 0 ? "Level 13 等级" : "Level 12 等级";
            world.RunFrame(0.016f);
        });
        report.Time("the same, one label changes its length each frame", "100 us", 1, () =>
        {
            labels[0].Text = ++frame % 2 == 0 ? "Level 9 等级" : "Level 10 等级";
            world.RunFrame(0.016f);
        });

        GameObject overhead = WKTools.AddChild(root);
        overhead.AddComponent<WKPanel>();
        WKLabel[] texts = Add<WKLabel>(overhead, Texts);
        foreach (WKLabel text in texts)
            (text.Font, text.Text, text.EffectStyle) = (Font.Default, "-1280", LabelEffect.Outline);
        report.Time($"the same with {Texts} overhead texts that move, scale and fade", "0 B", 1, () =>
        {
            float fraction = ++frame % 100 * 0.01f;
            for (int i = 0; i < texts.Length; i++)
            {
                texts[i].Transform.LocalPosition = new(i * 10f, fraction * 100f, 0f);
                texts[i].Transform.LocalScale = new(0.5f + fraction);
                texts[i].Alpha = 1f - fraction / 2f;
            }
            world.RunFrame(0.016f);
        });
    }

    private static T[] Add<T>(GameObject parent, int count) where T : WKWidget
    {
        T[] widgets = new T[count];
        for (int i = 0; i < count; i++)
        {
            widgets[i] = WKTools.AddWidget<T>(parent);
            (widgets[i].Depth, widgets[i].Width, widgets[i].Height) = (typeof(T) == typeof(WKLabel) ? 1 : 0, 100, 24);
            widgets[i].Transform.LocalPosition = new(i % 10 * 110f - 500f, i / 10 * 26f - 300f, 0f);
        }
        return widgets;
    }
}
