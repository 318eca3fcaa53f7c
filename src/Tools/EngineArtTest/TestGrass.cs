using Engine.Rendering.Materials;

namespace Tools.EngineArtTest;

/// <summary>Lets grass give way to whatever is called "body".</summary>
public sealed class TestGrass : ScriptComponent
{
    private Vector4 _pos = Vector4.One;

    private GameObject? Body => field.Exists() ? field : field = GameObject.Find("body");

    public override void OnFrame()
    {
        if (Body is not { } body)
            return;
        _pos = new(body.Transform.Position, _pos.W);
        Shader.SetGlobalVector("_Obstacle", _pos);
    }
}
