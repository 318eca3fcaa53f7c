namespace Tools.Levels;

/// <summary>Tells the level editor which map a scene is.</summary>
public sealed class LevelInfoEdit : Component
{
    public int mapId;
}
