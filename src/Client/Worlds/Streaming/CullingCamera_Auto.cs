using System.Collections;
using Engine.Rendering.Renderers;

namespace Client.Worlds.Streaming;

/// <summary>On the object of a camera: shows and hides the groups of a map's areas as the areas around the camera say.</summary>
/// <remarks>
/// A renderer in several groups is hidden when one of them always is, else seen when one of them is. Only areas that are
/// there when this component is created take part, and nothing happens before the first of them is entered.
/// </remarks>
[ForScripts]
public sealed class CullingCamera_Auto : ScriptComponent
{
    /// <summary>Smaller movements of the camera can wait.</summary>
    private const float SmallestMove = 0.05f;

    public CullingCameraOption_OutsideAllAreas_Auto outsideAllAreas;

    /// <summary>Leaves everything as it is.</summary>
    public bool disableCullingForTest;

    private CullingArea_Auto[] _areas = [];
    private CullingAreaSettings_Auto[] _areaSettings = []; // what the areas around the camera say together
    private List<CullingArea_Auto> _currentAreas = [];
    private Vector3 _lastPosition;
    private bool _isApplying;
    private bool _wasInterrupted;

    public override void OnCreate()
    {
        if (disableCullingForTest)
            return;
        _areas = GameObject.FindAll<CullingArea_Auto>();
        _areaSettings = [.. _areas.Select(area => new CullingAreaSettings_Auto { script = area })];
    }

    public override void OnFrame()
    {
        Vector3 position = Transform.Position;
        if (disableCullingForTest || _isApplying || (Vector3.Distance(_lastPosition, position) < SmallestMove && !_wasInterrupted))
            return;
        _lastPosition = position;
        List<CullingArea_Auto> around = [.. _areas.Where(area => area.Exists() && Holds(area, position))];
        if (SameAreas(_currentAreas, around) && !_wasInterrupted)
            return;
        _wasInterrupted = false;
        _currentAreas = around;
        foreach (CullingAreaSettings_Auto setting in _areaSettings)
            setting.cullingOptions = CullingOptions_Auto._;
        foreach (CullingArea_Auto area in around)
            MergeAreaSettings(area);
        StartRoutine(ApplyCulling(around.Count > 0));
    }

    public override void OnDisable()
    {
        _wasInterrupted |= _isApplying; // its routine ends here, so it begins anew when this goes on
        _isApplying = false;
    }

    private static bool Holds(CullingArea_Auto area, Vector3 position)
        => new Bounds(Vector3.Zero, Vector3.One).Contains(area.Transform.InverseTransformPoint(position));

    private static bool SameAreas(List<CullingArea_Auto> some, List<CullingArea_Auto> others) => some.SequenceEqual(others);

    private void MergeAreaSettings(CullingArea_Auto area)
    {
        foreach (CullingAreaSettings_Auto entry in area.areaList)
        {
            if (entry.cullingOptions != CullingOptions_Auto._ && Array.Find(_areaSettings, setting => setting.script == entry.script) is { } merged
                && merged.cullingOptions != CullingOptions_Auto.AlwaysHide)
                merged.cullingOptions = entry.cullingOptions;
        }
    }

    /// <summary>Collects the groups first, which may take some frames, and then switches all renderers at once.</summary>
    private IEnumerator ApplyCulling(bool insideAnyArea)
    {
        _isApplying = true;
        bool showsAll = !insideAnyArea
            && outsideAllAreas is CullingCameraOption_OutsideAllAreas_Auto.PrintErrorShowAllGroups or CullingCameraOption_OutsideAllAreas_Auto.ShowAllGroups;
        Dictionary<Renderer, bool> states = [];
        foreach ((CullingOptions_Auto option, bool isVisible) in new[]
            { (CullingOptions_Auto._, false), (CullingOptions_Auto.Show, true), (CullingOptions_Auto.AlwaysHide, false) }) // later ones win
        {
            foreach (CullingAreaSettings_Auto setting in _areaSettings)
            {
                if (setting.cullingOptions != option && !(isVisible && showsAll))
                    continue;
                CullingResult result = new();
                yield return StartRoutine(isVisible ? setting.script!.GetShowRenderers(result) : setting.script!.GetHideRenderers(result));
                foreach (Renderer renderer in result.GetValue() ?? [])
                    states[renderer] = isVisible;
            }
        }
        foreach ((Renderer renderer, bool isVisible) in states)
            renderer.IfExists()?.Enabled = isVisible;
        _isApplying = false;
    }
}
