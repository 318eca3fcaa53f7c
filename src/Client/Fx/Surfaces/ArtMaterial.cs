using Engine.Rendering.Renderers;

namespace Client.Fx.Surfaces;

/// <summary>Tells artists which of some properties the material of its object has.</summary>
public sealed class ArtMaterial : ScriptComponent
{
    public ArtMaterialData[] propertyNames = [];

    public override void OnStart()
    {
        if (GetComponent<Renderer>()?.Material is not { } material)
            return;
        foreach (ArtMaterialData property in propertyNames)
        {
            if (material.HasProperty(property.name) || material.HasProperty("_" + property.name))
                Log.Warning("propertyNames =" + property.name);
        }
    }
}
