using Client.Fx.Surfaces;
using Client.Tests.Actors;
using Engine.Rendering.Materials;
using Engine.Rendering.Meshes;
using Engine.Rendering.Renderers;

namespace Client.Tests.Fx.Surfaces;

public sealed class AfterImageTests : IDisposable
{
    private static readonly Shader Ghost = Shader.FromSource("ghost", """
        #pragma property _MainColor vector 1 1 1 1
        #pragma pass Color
        void main() { }
        """)!;

    private readonly ActorWorld _world = new();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void ImagesStayWhereTheActorWasFadeAndAreUsedAgain()
    {
        Material own = new(Ghost), blue = new(Ghost) { Name = "blue" };
        GameObject body = new("body");
        foreach (string name in (string[])["skin", "hair"])
        {
            SkinnedMeshRenderer skin = new GameObject(name).AddComponent<SkinnedMeshRenderer>();
            skin.Transform.SetParent(body.Transform);
            (skin.SharedMesh, skin.SharedMaterial) = (PrimitiveMeshes.Get(PrimitiveKind.Cube), own);
        }
        _world.Scripts.Run("trail = GameObject.Find('body'):AddComponent('CanYing')");
        _world.Run(0.1f, frames: 5);
        Assert.Empty(Images()); // nobody asked for any
        _world.Scripts.Run("trail:Play(0.15, 1.05, 0.5)");
        int most = 0;
        for (int i = 0; i < 10; i++)
        {
            body.Transform.Position = new(i, 0f, 0f);
            _world.Run(0.1f);
            most = Math.Max(most, Images().Length);
        }
        Assert.Equal(6, most); // one each 0.2 seconds for each skin, and each shows for 0.6
        float[] alphas = [.. Images().OrderBy(image => image.Transform.Position.X).Select(image => image.SharedMaterial!.GetColor("_MainColor").A)];
        Assert.True(alphas is [< 0.5f, .., > 0.5f], string.Join(' ', alphas));
        Assert.Equal(1f, own.GetColor("_MainColor").A);

        _world.Run(0.1f, frames: 10);
        Assert.Empty(Images());
        body.GetComponent<CanYing>()!.mat = blue;
        _world.Scripts.Run("trail:Play(0.15, 9, 0.5)");
        _world.Run(0.1f, frames: 2);
        Assert.All(Images(), image => Assert.Equal("blue", image.SharedMaterial!.Name));
        MeshRenderer last = Images()[0];
        body.Destroy();
        _world.Run(0.1f);
        Assert.False(last.Exists());
    }

    [Theory]
    [InlineData(0.5f, "70 40 10 end")]
    [InlineData(0f, "end")]
    public void FadeRunsDownAndEndsOnce(float length, string expected)
    {
        MeshRenderer renderer = new GameObject("mesh").AddComponent<MeshRenderer>();
        renderer.SharedMaterial = new(Ghost);
        FadeInOut fade = renderer.GameObject.AddComponent<FadeInOut>();
        List<string> seen = [];
        fade.SetCallBack(() => seen.Add("end"));
        fade.Play(0f, length);
        for (int i = 0; i < 6; i++)
        {
            int before = seen.Count;
            _world.Run(0.15f);
            if (seen.Count == before && !seen.Contains("end"))
                seen.Add($"{renderer.SharedMaterial!.GetColor("_MainColor").A * 100f:0}");
        }
        Assert.Equal(expected, string.Join(' ', seen));
    }

    // Column and row of the pictures, each as long as it shows for.
    [Theory]
    [InlineData(4, 2, "01 11 21 31 00 10 20 30")]
    [InlineData(1, 1, "00 00")]
    [InlineData(0, 0, "00 00")]
    public void SheetRunsFromItsTopLeftAndHidesAtTheEnd(int columns, int rows, string expected)
    {
        MeshRenderer renderer = new GameObject("flash").AddComponent<MeshRenderer>();
        Material material = renderer.SharedMaterial = new(Ghost);
        AssistSpriteShaderaa sheet = renderer.GameObject.AddComponent<AssistSpriteShaderaa>();
        (sheet.amountX, sheet.amountY, sheet.Speed, sheet.playOnce) = (columns, rows, 5f, true);
        for (int play = 0; play < 2; play++)
        {
            _world.Actor.CallLater(() => renderer.GameObject.SetActive(true), 0f); // as the next effect with this copy does
            List<string> seen = [];
            do
            {
                _world.Run(0.21f);
                material = renderer.SharedMaterial!;
                seen.Add($"{material.GetFloat("_IndexX")}{material.GetFloat("_IndexY")}");
            }
            while (renderer.GameObject.ActiveSelf && seen.Count < 20);
            Assert.Equal(expected, string.Join(' ', seen));
        }
        Assert.Equal(1f / Math.Max(columns, 1), material.GetFloat("_CellWidth"));
    }

    private static MeshRenderer[] Images() => [.. GameObject.FindAll<MeshRenderer>().Where(renderer => renderer.Name == "after-image")];
}
