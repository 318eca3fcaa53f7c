using System.Numerics;
using Engine.Scene;
using Engine.Scene.Frames;

namespace TurningCube;

/// <summary>Turns its object about two axes.</summary>
internal sealed class Turning : ScriptComponent
{
    public override void OnFrame() => Transform.Rotate(new Vector3(20f, 45f, 0f) * Clock.FrameTime);
}
