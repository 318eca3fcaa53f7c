namespace Engine;

// Components that content and scripts can name; nothing is asked of them.

/// <summary>Names a cutscene's tracks.</summary>
[ForScripts]
public sealed class TimelineDirector : ScriptComponent;

/// <summary>Names the layers whose volumes concern a camera.</summary>
[ForScripts]
public sealed class EffectLayer : ScriptComponent;

/// <summary>Names a space with image effects of its own.</summary>
[ForScripts]
public sealed class EffectVolume : ScriptComponent;

[ForScripts]
public sealed class DepthOfField : ScriptComponent;

[ForScripts]
public sealed class ColorGrading : ScriptComponent;

[ForScripts]
public sealed class FastBloom : ScriptComponent;

[ForScripts]
public sealed class FastBlur : ScriptComponent;

/// <summary>Names a flat figure that bones move.</summary>
[ForScripts]
public sealed class FigureGraphic : ScriptComponent;

[ForScripts]
public sealed class ObjectTween : ScriptComponent;

[ForScripts]
public sealed class AnalyticsObject : ScriptComponent;
