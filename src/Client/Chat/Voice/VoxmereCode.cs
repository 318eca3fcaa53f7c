namespace Client.Chat.Voice;

/// <summary>How the voice chat's SDK reports outcomes.</summary>
internal enum VoxmereCode
{
    JoinedRoom = 1,
    LeftRoom = 6,
    KeyApplied = 7,
    Uploaded = 11,
    Downloaded = 13,
    Recognized = 15,
    Played = 21,
    RoleChanged = 30,
    Failed = 99,
}
