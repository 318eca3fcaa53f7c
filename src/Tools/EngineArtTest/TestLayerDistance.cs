using Engine.Rendering.Views;

namespace Tools.EngineArtTest;

/// <summary>Sets how far its camera sees each layer, in metres; 0 is as far as it sees at all.</summary>
public sealed class TestLayerDistance : ScriptComponent
{
    public float Layer0Default, Layer1TransperentFX, Layer2IgnoreRaycast, Layer3;
    public float Layer4Water, Layer5UI, Layer6, Layer7;
    public float Layer8Terrain, Layer9Building, Layer10Player, Layer11NPC;
    public float Layer12UI_Camera, Layer13Matter, Layer14SmallBuilding, Layer15FX;
    public float Layer16FXCG, Layer17HostPlayer, Layer18UI_Forever, Layer19UI_Model1;
    public float Layer20UI2, Layer21Sky, Layer22Grass, Layer23Ground;
    public float Layer24, Layer25, Layer26, Layer27SKIP_CG;
    public float Layer28CG, Layer29UICG, Layer30PateText, Layer31Invisible;

    public override void OnFrame()
    {
        GetComponent<Camera>()?.LayerCullDistances =
        [
            Layer0Default, Layer1TransperentFX, Layer2IgnoreRaycast, Layer3, Layer4Water, Layer5UI, Layer6, Layer7,
            Layer8Terrain, Layer9Building, Layer10Player, Layer11NPC, Layer12UI_Camera, Layer13Matter, Layer14SmallBuilding, Layer15FX,
            Layer16FXCG, Layer17HostPlayer, Layer18UI_Forever, Layer19UI_Model1, Layer20UI2, Layer21Sky, Layer22Grass, Layer23Ground,
            Layer24, Layer25, Layer26, Layer27SKIP_CG, Layer28CG, Layer29UICG, Layer30PateText, Layer31Invisible,
        ];
    }
}
