using Engine.Rendering.Renderers;

namespace Client.Worlds.Streaming;

/// <summary>Carries an area's renderers from its routine to the one that waits for them.</summary>
public sealed class CullingResult
{
    private List<Renderer>? _value;

    public void SetValue(List<Renderer>? value) => _value = value;

    public List<Renderer>? GetValue() => _value;
}
