namespace Engine;

// Components that content and scripts can name; nothing is asked of them.

/// <summary>Names a cutscene's tracks.</summary>
public sealed class TimelineDirector : ScriptComponent;

/// <summary>Names the layers whose volumes concern a camera.</summary>
public sealed class EffectLayer : ScriptComponent;

/// <summary>Names a space with image effects of its own.</summary>
public sealed class EffectVolume : ScriptComponent;

public sealed class DepthOfField : ScriptComponent;

public sealed class ColorGrading : ScriptComponent;

public sealed class FastBloom : ScriptComponent;

public sealed class FastBlur : ScriptComponent;

/// <summary>Names a flat figure that bones move.</summary>
public sealed class FigureGraphic : ScriptComponent;

public sealed class ObjectTween : ScriptComponent;

public sealed class AnalyticsObject : ScriptComponent;
