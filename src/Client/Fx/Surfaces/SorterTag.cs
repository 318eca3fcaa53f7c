namespace Client.Fx.Surfaces;

/// <summary>Puts an element before or behind its siblings.</summary>
[ForScripts]
public sealed class SorterTag : ScriptComponent
{
    /// <summary>For scripts, which may note here what they like.</summary>
    public int Space3D;

    public int GetSorter() => Transform.SiblingIndex;

    /// <param name="index">0 or -1 is the first place.</param>
    public void SetSorter(int index) => Transform.SiblingIndex = index;

    /// <summary>Moves the element towards the viewer or away.</summary>
    public void SetSpace3D(int z) => Transform.LocalPosition = Transform.LocalPosition with { Z = z };
}
