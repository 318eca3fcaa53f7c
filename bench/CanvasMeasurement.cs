using Engine.UI;
using Engine.UI.Canvases;
using Engine.UI.Elements;
using Engine.UI.Events;

namespace Bench;

public sealed class CanvasMeasurement : Measurement
{
    private const int Graphics = 500;

    public override void Run(Report report)
    {
        using World world = new();
        GameObject canvas = new("canvas", typeof(Canvas), typeof(GraphicRaycaster));
        new GameObject("events", typeof(EventSystem), typeof(StandaloneInputModule));
        Image[] images = [.. Enumerable.Range(0, Graphics / 2).Select(index => Add<Image>(canvas, index))];
        Text[] texts = [.. Enumerable.Range(0, Graphics / 2).Select(index => Add<Text>(canvas, index))];
        foreach (Text text in texts)
            text.Content = "Level 12 等级";
        world.RunFrame(0.016f);

        int frame = 0;
        report.Time("idle frame of a canvas with 500 graphics", "", 1, () => world.RunFrame(0.016f));
        report.Time("the same, one image changes each frame", "", 1, () =>
        {
            images[0].Color = ++frame % 2 == 0 ? Color.Red : Color.Blue;
            world.RunFrame(0.016f);
        });
        report.Time("the same, one text changes each frame", "", 1, () =>
        {
            texts[0].Content = ++frame % 2 == 0 ? "Level 13 等级" : "Level 12 等级";
            world.RunFrame(0.016f);
        });
        CanvasGroup group = images[0].GameObject.AddComponent<CanvasGroup>();
        report.Time("the same, one group fades each frame", "", 1, () =>
        {
            group.Alpha = ++frame % 2 == 0 ? 0.4f : 0.5f;
            world.RunFrame(0.016f);
        });
        report.Time("the same, one text changes its length each frame", "", 1, () =>
        {
            texts[0].Content = ++frame % 2 == 0 ? "Level 9 等级" : "Level 10 等级";
            world.RunFrame(0.016f);
        });
        report.Time("the same, everything moves each frame", "", 1, () =>
        {
            canvas.Transform.GetChild(0).LocalPosition += new Vector3(0f, ++frame % 2 == 0 ? 1f : -1f, 0f);
            for (int i = 1; i < canvas.Transform.ChildCount; i++)
                canvas.Transform.GetChild(i).LocalPosition += new Vector3(0f, frame % 2 == 0 ? 1f : -1f, 0f);
            world.RunFrame(0.016f);
        });
    }

    private static T Add<T>(GameObject canvas, int index) where T : Graphic
    {
        T graphic = new GameObject("graphic", typeof(T)).GetComponent<T>()!;
        graphic.Transform.SetParent(canvas.Transform, keepWorldPlacement: false);
        graphic.RectTransform.SizeDelta = new(100f, 24f);
        graphic.RectTransform.AnchoredPosition = new(index % 10 * 110f - 500f, index / 10 * 26f - 300f);
        return graphic;
    }
}
