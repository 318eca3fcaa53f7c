using Engine.Rendering.Renderers;

namespace Client.Fx.Playing;

/// <summary>Sizes and places a mark that projectors throw onto the ground, whatever it is made of.</summary>
/// <remarks>The projectors look down; the mark reaches ahead from the object, or lies around it.</remarks>
[ForScripts]
public sealed class FXTweenProjectorMan : ScriptComponent
{
    /// <summary>The projector that shows the far end of a strip.</summary>
    private const string HeadName = "ProjectorCompHead";

    /// <summary>A projector that covers nothing has no proportions.</summary>
    private const float LeastSize = 0.01f;

    public ProjectorFxType mType = ProjectorFxType.Box;

    /// <summary>How much larger than asked for everything is: the pictures have margins.</summary>
    public float mSizeScale = 1.2f;

    private Projector[] _projectors = [];
    private FXTweenScale? _growth;

    public override void OnCreate()
    {
        _projectors = GetComponentsInChildren<Projector>(includeInactive: true);
        _growth = GetComponentInChildren<FXTweenScale>(includeInactive: true);
        SetFxSize(4f, 10f);
    }

    /// <summary>Hangs the projectors over a place on the ground.</summary>
    public void SetPosition(Vector3 position, float height = 20f) => Transform.Position = position + Axis.Up * height;

    /// <summary>Sizes a strip, in the world's units; circles stay as they are.</summary>
    public void SetFxSize(float width, float length)
    {
        if (mType != ProjectorFxType.Box)
            return;
        width = MathF.Max(width, LeastSize) * mSizeScale;
        length = MathF.Max(length, LeastSize) * mSizeScale;
        foreach (Projector projector in _projectors)
        {
            if (projector.Name == HeadName)
            {
                projector.OrthographicSize = width / 2f;
                projector.Transform.LocalPosition = new(0f, 0f, length + projector.OrthographicSize * 0.16f);
                continue;
            }
            (projector.OrthographicSize, projector.AspectRatio) = (length / 2f, width / length);
            projector.Transform.LocalPosition = projector.Transform.LocalPosition with { Z = length / 2f };
        }
    }

    /// <summary>Sizes a circle, in the world's units; one that grows will end there. Strips stay as they are.</summary>
    public void SetFxRadius(float radius)
    {
        if (mType != ProjectorFxType.Circle)
            return;
        foreach (Projector projector in _projectors)
            projector.OrthographicSize = radius * mSizeScale;
        _growth.IfExists()?.to = radius * mSizeScale;
    }
}
