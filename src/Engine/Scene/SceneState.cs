namespace Engine.Scene;

/// <summary>State that ends with the scene already: the next one begins without it.</summary>
/// <remarks>What the player has chosen, such as the time scale, is none.</remarks>
public abstract class SceneState : WorldSystem;
