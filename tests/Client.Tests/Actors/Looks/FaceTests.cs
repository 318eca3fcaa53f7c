using Client.Actors.Looks;
using Client.Lua;
using Engine.Rendering.Materials;
using Engine.Rendering.Renderers;

namespace Client.Tests.Actors.Looks;

public sealed class FaceTests : IDisposable
{
    private readonly ActorWorld _world = new();
    private readonly GameObject _model = new("model");
    private readonly Renderer _eyes, _mouth;

    public FaceTests()
    {
        _eyes = AddPart(_model, "left eye", "_Tile");
        _mouth = AddPart(_model, "mouth", "_Tile");
    }

    public void Dispose() => _world.Dispose();

    [Fact]
    public void EyesBlinkInTheirRhythm()
    {
        PlayerMaterialAnimation.AddMatAnimation(_model, "PlayerWink");
        Assert.Equal([2.5f, 2.8f, 6f, 7.5f], StartsOfMoves(_eyes, seconds: 9f), new Near(0.15f)); // a double blink, then single ones
    }

    [Fact]
    public void MouthMovesOnlyWhenItTalks()
    {
        PlayerMaterialAnimation mouth = PlayerMaterialAnimation.AddMatAnimation(_model, "PlayerSpeak")!;
        Assert.Empty(StartsOfMoves(_mouth, seconds: 3f));
        mouth.Play();
        Assert.NotEmpty(StartsOfMoves(_mouth, seconds: 3f));
        mouth.Stop();
        Assert.Empty(StartsOfMoves(_mouth, seconds: 3f));
    }

    [Fact]
    public void PicturesForSomeTimeAndHeldOnesStandInForTheMovement()
    {
        PlayerMaterialAnimation eyes = PlayerMaterialAnimation.AddMatAnimation(_model, "PlayerWink")!;
        eyes.AddSpecialIndex(4f, 0.2f, 1f);
        eyes.AddSpecialIndex(5f, 0.7f, 1f);
        Assert.Equal((4f, 4f, 5f, 0f), (After(0.5f), After(0.5f), After(0.5f), After(0.5f)));

        PlayerFaceAnimLua.ApplyFaceData(_model, new() { eyes = 3, controlMouth = false, mouth = 2 });
        Assert.Equal((3f, 0f), (After(3f), _mouth.Material!.GetFloat("_Tile")));
        PlayerFaceAnimLua.ResetFace(_model);
        Assert.NotEmpty(StartsOfMoves(_eyes, seconds: 9f));
    }

    [Theory, InlineData("m_animationIndex = {}"), InlineData("m_animationDuration = {}"), InlineData("m_animationTimes = {}")]
    public void ListsThatDontFitMoveNothing(string change)
    {
        PlayerMaterialAnimation.AddMatAnimation(_model, "PlayerWink");
        _world.Scripts.Run($"GameObject.Find('model'):GetComponent('PlayerWink').{change}");
        Assert.Empty(StartsOfMoves(_eyes, seconds: 9f));
        Assert.Empty(_world.Scripts.Errors);
    }

    [Fact]
    public void ModelsWithoutTheFaceGetNoPart()
    {
        GameObject stone = new("stone");
        Assert.Null(PlayerMaterialAnimation.AddMatAnimation(stone, "PlayerWink"));
        _world.Run(0.1f);
        Assert.Null(stone.GetComponent<PlayerWink>());
    }

    [Fact]
    public void ScriptsMakeFacesByName()
    {
        PlayerFaceAnimLua.MakeFace(_model, "happy"); // nobody can
        _world.Scripts.Run("function MakeFace(model, face) note(model.Name .. face) if face == 'sad' then error('no such face') end end");
        PlayerFaceAnimLua.MakeFace(_model, "");
        PlayerFaceAnimLua.MakeFace(_model, "happy");
        Assert.Equal("modelhappy", _world.Heard);
        Assert.Empty(_world.Scripts.Errors);
        PlayerFaceAnimLua.MakeFace(_model, "sad");
        Assert.StartsWith("failed to call MakeFace: ", _world.Scripts.Errors[^1]);
    }

    [Fact]
    public void ToolsMakeFacesWhereNoScriptsRun()
    {
        LuaState? scripts = LuaStateHolder.state;
        PlayerFaceAnimLua.LoadFace = name => name == "happy" ? new() { eyes = 3, controlMouth = false, mouth = 5 } : null;
        PlayerFaceAnimLua.MakeFace(_model, "happy");
        Assert.Equal(0f, _eyes.Material!.GetFloat("_Tile")); // the scripts' business
        LuaStateHolder.state = null;
        PlayerFaceAnimLua.MakeFace(_model, "happy");
        PlayerFaceAnimLua.MakeFace(_model, "unknown");
        (LuaStateHolder.state, PlayerFaceAnimLua.LoadFace) = (scripts, null);
        Assert.Equal((3f, 0f), (_eyes.Material!.GetFloat("_Tile"), _mouth.Material!.GetFloat("_Tile")));
    }

    /// <summary>Something visible whose shader has one property.</summary>
    internal static Renderer AddPart(GameObject model, string name, string property)
    {
        GameObject part = new(name);
        part.Transform.SetParent(model.Transform);
        Renderer renderer = part.AddComponent<MeshRenderer>();
        renderer.SharedMaterial = new(Shader.FromSource(name, $"#pragma property {property} float 0\n#pragma pass Color\nvoid main() {{ }}")!);
        return renderer;
    }

    private float After(float seconds)
    {
        _world.Run(0.05f, frames: (int)MathF.Round(seconds / 0.05f));
        return _eyes.Material!.GetFloat("_Tile");
    }

    /// <summary>When a part has left its first picture.</summary>
    private List<float> StartsOfMoves(Renderer part, float seconds)
    {
        List<float> starts = [];
        float before = 0f;
        for (float time = 0.01f; time < seconds; time += 0.01f)
        {
            _world.Run(0.01f);
            float picture = part.Material!.GetFloat("_Tile");
            if (before == 0f && picture != 0f)
                starts.Add(time);
            before = picture;
        }
        return starts;
    }

    private sealed class Near(float tolerance) : IEqualityComparer<float>
    {
        public bool Equals(float one, float other) => MathF.Abs(one - other) <= tolerance;

        public int GetHashCode(float value) => 0;
    }
}
