/*
 * Checks the calculations for rounding, angles, grid areas and limits with fixed numbers. Angles
 * are in degrees, with 0 forward along Z and 90 to the right along X. The methods for limits are
 * tested in two ways: one runs frame by frame on a value and its velocity, the other calculates a
 * single step.
 */
namespace Corvane.Client.Tests;

public sealed class MathUtilsTests
{
    /// <summary>
    /// Standard doesn't round halves away from zero: 2.5 becomes 2, and -2.5 becomes -2.
    /// </summary>
    [Theory]
    [InlineData(MathUtils.RoundType.Standard, 2, -2)]
    [InlineData(MathUtils.RoundType.Floor, 2, -3)]
    [InlineData(MathUtils.RoundType.Ceil, 3, -2)]
    public void HalvesAreRoundedByTheChosenType(MathUtils.RoundType type, int x, int y) =>
        Assert.Equal(new(x, y), MathUtils.Round(new Vector2(2.5f, -2.5f), type));

    /// <summary>
    /// Whole turns are added or removed: 540 - 360 = 180 and -190 + 360 = 170. Both 180 and -180
    /// are valid results.
    /// </summary>
    [Theory]
    [InlineData(540, 180)]
    [InlineData(-190, 170)]
    [InlineData(-540, -180)]
    [InlineData(30, 30)]
    public void AnglesAreNormalizedToHalfATurn(float angle, float expected) => Assert.Equal(expected, MathUtils.NormalizeAngle(angle), .001f);

    [Fact]
    public void AnglesIncreaseFromForwardToTheRight()
    {
        Assert.Equal(90, MathUtils.Angle(Vector3.UnitX), .001f);
        Assert.Equal(30, MathUtils.ToVector3(120, 30, 5).VerticalAngle(), .001f);
        Assert.Equal(120, MathUtils.ToVector3(120, 30, 5).Angle(), .001f);
        // The point lies at 45 degrees. A cone of 91 degrees reaches 45.5 to each side and
        // contains it, but one of 89 reaches only 44.5.
        Assert.True(MathUtils.InCone(new(1, 0, 1), default, 0, 91));
        Assert.False(MathUtils.InCone(new(1, 0, 1), default, 0, 89));
        // This cone points backwards, where angles jump from 180 to -180.
        Assert.True(MathUtils.InCone(new(-.1f, 0, -1), default, 175, 30));
    }

    /// <summary>
    /// Above and below come first, column by column, then left and right. With exceptEdges, the
    /// four corner cells are left out.
    /// </summary>
    [Theory]
    [InlineData(true, "(0, -1) (0, 1) (1, -1) (1, 1) (-1, 0) (2, 0)")]
    [InlineData(false, "(-1, -1) (-1, 1) (0, -1) (0, 1) (1, -1) (1, 1) (2, -1) (2, 1) (-1, 0) (2, 0)")]
    public void CellsAroundAnAreaAreReturnedInOrder(bool exceptEdges, string expected) =>
        Assert.Equal(expected, string.Join(' ', new RectInt(0, 0, 2, 1).allPositionsOutside(exceptEdges)));

    [Fact]
    public void AreasThatShareOnlyAnEdgeDontIntersect()
    {
        var area = new RectInt(0, 0, 2, 2);
        // The first area ends at x = 2, where the other begins.
        Assert.False(area.Intersects(new(2, 0, 2, 2)));
        Assert.True(area.Intersects(new(1, 1, 5, 5)));
        Assert.True(area.Contains(area));
    }

    /// <summary>For example, the camera springs back when the player has flung it beyond its limits.</summary>
    [Theory]
    [InlineData(-3, -40)]
    [InlineData(12, 60)]
    public void AValueBeyondItsLimitsSpringsBack(float value, float velocity)
    {
        // The value comes to rest 1 inside the nearer limit, at 1 or 9, within 120 frames, which
        // are two seconds.
        float rest = value < 5 ? 1 : 9;
        for (int frame = 0; frame < 120; frame++)
        {
            MathUtils.ElasticClamp(ref value, ref velocity, 0, 10, 1, .1f, 1 / 60f);
            Assert.InRange(value, 0, 10);
        }
        Assert.Equal(rest, value, .01f);
    }

    [Fact]
    public void DraggingSlowsDownNearALimit()
    {
        Assert.Equal(6, MathUtils.SmoothClamp(5, 0, 10, 1, 2));
        // In the middle, a step of 1 counts fully. At 9, close to the limit, the same step moves
        // the value by only .25, and even a step of 50 stops at 10.
        Assert.Equal(9.25f, MathUtils.SmoothClamp(9, 0, 10, 1, 2));
        Assert.Equal(10, MathUtils.SmoothClamp(9, 0, 10, 50, 2));
    }
}
