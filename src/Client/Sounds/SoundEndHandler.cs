namespace Client.Sounds;

/// <summary>Tells who lent a clip to a player that the player doesn't need it any more.</summary>
/// <param name="player">The player.</param>
/// <param name="isDestroyed">Its object is going away, so it can't be lent again.</param>
public delegate void SoundEndHandler(SoundOne player, bool isDestroyed);
