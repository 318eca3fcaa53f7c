/*
 * Checks the geometry that decides whom an area hits. Each test places a point relative to the
 * actor, as a distance aside and ahead, and asks RangeHelper whether the point, or a circle around
 * it, belongs to the shape. Height is ignored: points are raised and still count. Given a
 * transform, the same calls also draw the shape's outline there.
 */
using Client.Skills.Ranges;
using Engine.Particles;

namespace Client.Tests.Skills.Ranges;

public sealed class RangeHelperTests
{
    /// <summary>
    /// Away from the origin on all axes, so a calculation that forgets the actor's position fails.
    /// </summary>
    private static readonly Vector3 Actor = new(100f, 3f, -50f);

    [Theory]
    [InlineData(0f, 2f, true)]
    [InlineData(0f, -2f, true)]
    [InlineData(0f, 2.01f, false)]
    public void CirclesHoldTheirBorderAtAnyHeight(float side, float ahead, bool isInside)
        => Assert.Equal(isInside, RangeHelper.PointInCircle(Actor, Axis.Forward, default, 0f, 2f, Actor + new Vector3(side, 9f, ahead)));

    /// <summary>
    /// The fan reaches 5 far and 45 degrees to each side. The point at (4, 3) is exactly 5 away, so
    /// only its angle of about 53 degrees keeps it out.
    /// </summary>
    [Theory]
    [InlineData(0f, 4f, true)]
    [InlineData(1f, 3f, true)]
    [InlineData(-1f, 3f, true)]
    [InlineData(4f, 3f, false)] // 53 degrees aside
    [InlineData(0f, 6f, false)]
    [InlineData(0f, -1f, false)]
    public void FansReachTheSameToBothSidesWhereverOneLooks(float side, float ahead, bool isInside)
    {
        // Includes both sides of the half turn, where a signed angle changes its sign.
        foreach (float turn in new[] { 0f, 90f, 180f, 181f, 270f, 359f })
        {
            Quaternion look = Rotations.AngleAxis(turn, Axis.Up);
            Vector3 point = Actor + look.Rotate(new(side, 2f, ahead));
            // The direction is three units long on purpose: only where it points may matter. The
            // next line makes the same turn through the angle argument and must agree.
            Assert.Equal(isInside, RangeHelper.PointInFan(Actor, look.Rotate(Axis.Forward) * 3f, default, 0f, 5f, 90f, point));
            Assert.Equal(isInside, RangeHelper.PointInFan(Actor, Axis.Forward, default, turn, 5f, 90f, point));
        }
    }

    /// <summary>
    /// The fan's sides run at 45 degrees. From (3.2, 2.5) the side is 0.7 / √2, about 0.49 away and
    /// within 0.6; from (3.5, 2) it is about 1.06 away.
    /// </summary>
    [Theory]
    [InlineData(0f, -0.5f, 1f, true)] // holds the tip
    [InlineData(3.2f, 2.5f, 0.6f, true)] // touches a side
    [InlineData(3.5f, 2f, 0.6f, false)]
    [InlineData(0f, 5.5f, 0.6f, true)]
    public void CirclesTouchFans(float side, float ahead, float radius, bool touches)
        => Assert.Equal(touches, RangeHelper.CircleInFan(Actor, Axis.Forward, default, 0f, 5f, radius, 90f, Actor + new Vector3(side, 0f, ahead)));

    /// <summary>
    /// The rectangle reaches 1 to each side and from 0 to 4 ahead. At (1.3, 4.3) the corner (1, 4)
    /// is about 0.42 away, within the radius of 0.6. At (0, 4.5) the far side is 0.5 away, but no
    /// corner is near.
    /// </summary>
    [Theory]
    [InlineData(0f, 1f, true, true)]
    [InlineData(0.5f, 3.9f, true, true)]
    [InlineData(0f, -0.5f, false, false)]
    [InlineData(1.5f, 2f, false, false)] // a circle over the middle of a side counts as outside
    [InlineData(1.3f, 4.3f, false, true)] // one over a corner doesn't
    [InlineData(0f, 4.5f, false, false)]
    public void RectanglesLieAhead(float side, float ahead, bool isInside, bool isCircleInside)
    {
        Vector3 offset = new(2f, 0f, 1f), point = Actor + new Vector3(side, 0f, ahead) + offset;
        Assert.Equal(isInside, RangeHelper.PointInRect(Actor, Axis.Forward, offset, 0f, 2f, 4f, point));
        Assert.Equal(isCircleInside, RangeHelper.CircleInRect(Actor, Axis.Forward, offset, 0f, 2f, 4f, point, 0.6f));
    }

    [Fact]
    public void AreasCanBeShown()
    {
        using World world = new();
        GameObject area = new("area");
        RangeHelper.PointInRect(default, Axis.Forward, default, 0f, 2f, 4f, default, area.Transform);
        // The first corner comes again at the end to close the outline.
        Assert.Equal(
            [new(1f, 0f, 4f), new(-1f, 0f, 4f), new(-1f, 0f, 0f), new(1f, 0f, 0f), new(1f, 0f, 4f)],
            area.GetComponent<LineRenderer>()!.Positions.Select(position => Vector3.Round(position)));
        // Drawn on the same object, so the limit of 2 also proves that the rectangle's points at Z
        // = 4 are gone.
        RangeHelper.PointInFan(default, Axis.Forward, default, 0f, 2f, 60f, default, area.Transform);
        Assert.All(area.GetComponent<LineRenderer>()!.Positions, position => Assert.InRange(position.Z, 0f, 2.001f));
    }
}
