using Client.UI.Motion;

namespace Client.UI.Barrage;

/// <summary>The comments that run along one line over a story scene.</summary>
public sealed class BarrageLine : ScriptComponent
{
    public List<EUITweenPosition> tweenList = [];
}
