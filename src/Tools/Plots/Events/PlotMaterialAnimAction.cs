using Client.Actors.Looks;

namespace Tools.Plots.Events;

/// <summary>A part of the face that keeps one picture of its sheet.</summary>
/// <param name="componentType">The part: a kind of <see cref="PlayerMaterialAnimation"/>.</param>
public abstract class PlotMaterialAnimAction(Type componentType) : PlotActionItem
{
    /// <summary>The picture's place in the sheet.</summary>
    public float para;

    private PlayerMaterialAnimation? _part;

    public override void Initialize() => _part = (PlayerMaterialAnimation?)player!.GetComponent(componentType);

    public override void OnBegin() => Hold(_part, para);

    public override void UpdateTime(float elapsed) => Hold(_part, para);

    public override void OnFinish() => Release(_part);

    public override void OnRewindOut() => Release(_part);

    /// <summary>Shows a picture instead of the part's own movement.</summary>
    internal static void Hold(PlayerMaterialAnimation? part, float picture) => part.IfExists()?.SetMatIndex(picture, hold: true);

    internal static void Release(PlayerMaterialAnimation? part)
    {
        if (part.Exists())
            part.SetMatIndex(part.GetDefaultMatIndex(), hold: false);
    }
}
