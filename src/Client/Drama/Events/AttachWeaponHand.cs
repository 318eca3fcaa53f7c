namespace Client.Drama.Events;

/// <summary>Which hand takes a weapon.</summary>
public enum AttachWeaponHand
{
    Right,
    Left,
}
