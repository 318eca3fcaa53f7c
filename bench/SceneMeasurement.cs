namespace Bench;

public sealed class SceneMeasurement : Measurement
{
    public override void Run(Report report)
    {
        using (World world = new())
        {
            report.Time("idle frame", "0 B", 1, () => world.RunFrame(0.016f));
            for (int i = 0; i < 10_000; i++)
                new GameObject("worker").AddComponent<Worker>();
            report.Time("frame with 10,000 active components", "1 ms", 1, () => world.RunFrame(0.016f));
        }
        using (World world = new())
        {
            GameObject template = new("template");
            for (int i = 1; i < 20; i++)
            {
                GameObject child = new("child", typeof(Worker));
                child.Transform.SetParent(i % 4 == 0 ? template.Transform : template.Transform.ChildCount > 0 ? template.Transform.GetChild(0) : template.Transform);
            }
            template.SetActive(false);
            report.Time("clone and destroy a template of 20 objects", "100 us", 100, () =>
            {
                for (int i = 0; i < 100; i++)
                    template.Clone().DestroyNow();
            });
        }
    }

    private sealed class Worker : ScriptComponent
    {
        public int Count;

        public override void OnFrame() => Count++;
    }
}
