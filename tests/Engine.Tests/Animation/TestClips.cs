using Engine.Animation;

namespace Engine.Tests.Animation;

internal static class TestClips
{
    /// <summary>A clip that moves an object evenly from zero to a place.</summary>
    public static AnimationClip Move(string name, string path, Vector3 end, float length, WrapMode wrapMode) => new()
    {
        Name = name,
        Length = length,
        WrapMode = wrapMode,
        Tracks = [new() { Path = path, Member = nameof(Transform.LocalPosition), Frames = [default, new(end, 0f)] }],
    };
}
