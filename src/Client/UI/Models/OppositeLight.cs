namespace Client.UI.Models;

/// <summary>Turns the light of the characters round while the camera on its object draws: three side by side look the other way than a single one.</summary>
internal sealed class OppositeLight : ScriptComponent
{
    public override void OnBeforeCull() => EUIModelLight.instatnce.Turn(isOpposite: true);

    public override void OnAfterRender() => EUIModelLight.instatnce.Turn();
}
