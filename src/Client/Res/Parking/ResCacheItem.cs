namespace Client.Res.Parking;

/// <summary>A parked object.</summary>
/// <param name="obj">As a rule a scene object.</param>
/// <param name="userData">An object that stays with it; the cache never destroys it.</param>
/// <param name="time">When it was parked, in seconds of game time.</param>
public readonly record struct ResCacheItem(EngineObject? obj, EngineObject? userData, float time);
