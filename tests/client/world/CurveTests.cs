/*
 * Compares curve calculations with results that can be worked out by hand: lengths, points at a
 * parameter, offsets, crossings and simplified lines. The tests need no running game, because they
 * build curves from plain numbers and share only two constant ones. Straight gives exact expected
 * values, while Bend shows that uneven speed along a curve is handled. Positions are compared
 * through Near, which allows for rounding.
 */
namespace Corvane.Client.Tests;

public sealed class CurveTests
{
    /// <summary>
    /// The control points are at a third and two thirds of the way, so the position grows evenly
    /// with the parameter: Straight[t] is (10 * t, 0, 0). Expected values below rely on this.
    /// </summary>
    static readonly BezierCurve Straight = new(null, null, default, new(10, 0, 0), new(10 / 3f, 0, 0), new(20 / 3f, 0, 0));
    static readonly BezierCurve Bend = new(null, null, default, new(10, 0, 10), new(8, 0, 0), new(10, 0, 2));

    [Fact]
    public void SmoothCurveHasItsLengthInBothDirections()
    {
        Assert.Equal(10, Straight.Length, .001f);
        Assert.Equal(5, Straight.GetLength(.5f, 1), .001f);
        Assert.Equal(Straight, Straight.Reverse().Reverse());
        // Reversing swaps the ends, so the point at t must reappear at 1 - t.
        for (float t = 0; t <= 1; t += .25f)
            Near(Bend[t], Bend.Reverse()[1 - t]);
    }

    /// <summary>The points must be close to each other, and the last one must be the end of the curve.</summary>
    /// <param name="step">The distance between two points, in world units.</param>
    [Theory]
    [InlineData(.5f)]
    [InlineData(3)]
    [InlineData(0)]
    public void ParametersCoverTheCurveInEvenSteps(float step)
    {
        float[] steps = [.. Bend.IterateT(step, 0, 1)];

        // Both ends must be exact, not just near, or neighbouring curves would show gaps.
        Assert.Equal((0, 1), (steps[0], steps[^1]));
        for (int i = 1; i < steps.Length; i++)
        {
            Assert.True(steps[i] > steps[i - 1]);
            // A step of 0 must still finish, so .3 is the smallest step assumed here. The factor
            // 1.6 allows for uneven speed: with a step of 3, two points may be up to 4.8 apart.
            Assert.InRange(Vector3.Distance(Bend[steps[i]], Bend[steps[i - 1]]), 0, MathF.Max(step, .3f) * 1.6f);
        }
    }

    [Fact]
    public void LineOfPointsIsMeasuredByItsLength()
    {
        var line = new PointsCurve(null, null, [default, new(1, 0, 0), new(1, 0, 3)]);

        Assert.Equal(4, line.Length);
        // Half of the length 4 is 2: one unit along the first section, then one along the second.
        Near(new(1, 0, 1), line[.5f]);
        // A parameter above 1 stops at the last point.
        Near(new(1, 0, 3), line[1.5f]);
        // Two equal points make a line of length 0, which must give that point and not a division
        // by zero.
        Near(new(2, 0, 2), new PointsCurve(null, null, [new(2, 0, 2), new(2, 0, 2)])[.5f]);
        Near(new(1, 0, 1), line.Reverse()[.5f]);
    }

    [Fact]
    public void PartOfACurveKeepsItsParameters()
    {
        var part = new RangeCurve(.25f, .75f, Straight);

        // The limits 0 and 1 are cut to the range, because a part uses the parameters of the whole
        // curve and doesn't start again at 0.
        Assert.All(part.IterateT(1, 0, 1), t => Assert.InRange(t, .25f, .75f));
        Assert.Equal(5, part.Length, .001f);
        Near(Straight[.25f], part[.25f]);
    }

    [Fact]
    public void SimplifyingKeepsEndsAndCorners()
    {
        Assert.Equal([default, new(3, 0, 0)], new Vector3[] { default, new(1, 0, 0), new(2, 0, 0), new(3, 0, 0) }.Optimize(.01f));
        // The middle point is about .45 away from the line between the ends, more than the
        // tolerance of .1, so it stays.
        Assert.Equal(3, new Vector3[] { default, new(1, 0, 0), new(2, 0, 1) }.Optimize(.1f).Count());
        Assert.Equal(2, Straight.Iterate(.1f).Count());
        Assert.Empty(Array.Empty<Vector3>().Optimize(1));
    }

    [Fact]
    public void CroppedLineEndsAtItsLimits()
    {
        (Vector3 v, float t)[] samples = [.. Enumerable.Range(0, 5).Select(i => (new Vector3(i, 0, 0), i / 4f))];

        // The position is 4 * t, so the new ends lie at 1.2 and 2.4. Of the samples, only the one
        // at .5 is between the limits.
        var part = samples.Crop(.3f, .6f).ToArray();
        Assert.Equal([.3f, .5f, .6f], part.Select(sample => sample.t));
        Near(new(1.2f, 0, 0), part[0].v);
        Near(new(2.4f, 0, 0), part[2].v);
        // The cast selects the overload that returns only a position, instead of a position and a
        // direction.
        Near(new(2.4f, 0, 0), ((IEnumerable<(Vector3, float)>)samples).FindValue(.6f));
        Near(new(4, 0, 0), samples.FindValue(7).position);
        Near(Vector3.UnitX, samples.FindValue(-7).direction);
    }

    [Fact]
    public void OffsetsAreCountedInHalfWidthsOfTheNarrowerRoad()
    {
        var road = new BezierCurve(new Crossroads(3), new Crossroads(4), default, new(0, 0, 10), new(0, 0, 3), new(0, 0, 7));

        // The smaller size, 3, counts: -.5 * 3 moves the point 1.5 to positive X, for a road
        // towards positive Z. Without nodes, as in the next check, the factor is 1.
        Near(new(1.5f, 0, 5), road.Offset(-.5f, .5f));
        Near(new(-.5f, 0, 5), new RangeCurve(0, 1, new BezierCurve(null, null, default, new(0, 0, 10), new(0, 0, 3), new(0, 0, 7))).Offset(.5f, .5f));
    }

    /// <summary>Compares the result with the nearest of a thousand points on the curve.</summary>
    [Theory]
    [InlineData(0, 9)]
    [InlineData(12, 1)]
    [InlineData(-5, -5)]
    [InlineData(9, 8)]
    public void NearestPointOnACurveIsFound(float x, float z)
    {
        var point = new Vector3(x, 0, z);
        float nearest = Enumerable.Range(0, 1001).Min(i => Vector3.Distance(point, Bend[i / 1000f]));

        Assert.Equal(nearest, Bend.Distance(point).distance, .05f);
    }

    [Theory]
    [InlineData(-3)]
    [InlineData(3)]
    public void PointIsOnTheRightOfItsRoad(float x)
    {
        var road = new BezierCurve(null, null, default, new(0, 0, 10), new(0, 0, 3), new(0, 0, 7));

        var point = new CurvePoint(new(x, 0, 5), road, .5f);

        // The direction turns round for a point on the other side, so that the point is always on
        // the right.
        Assert.Equal(x > 0 ? 1 : -1, point.Dir.Z, .001f);
        // The point is 3 from the middle of the road, so a smaller distance proves that the offset
        // goes to its side.
        Assert.True(Vector3.Distance(point.Offset(-1), new(x, 0, 5)) < 3);
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(.05f, true)]
    [InlineData(.2f, false)]
    public void LinesIntersectIfTheyTouch(float height, bool meet)
    {
        Assert.Equal(meet, CurveExtensions.IntersectionOfTwoSegments(default, new(2, 0, 0), new(1, height, -1), new(1, height, 1), out var point));
        // The crossing is calculated even if the height difference is too large for a hit.
        Near(new(1, 0, 0), point);
        // Overlapping segments on one line don't count as crossing.
        Assert.False(CurveExtensions.IntersectionOfTwoSegments(default, new(2, 0, 0), new(0, 0, 0), new(3, 0, 0), out _));
    }

    /// <summary>Two other curves cross this one. The pieces must be in the right order even if both crossings are within one step.</summary>
    /// <param name="step">The distance between the points at which the curve is checked, in world units.</param>
    [Theory]
    [InlineData(1)]
    [InlineData(20)]
    public void CurveIsCutWhereOthersCrossIt(float step)
    {
        BezierCurve Across(float x) => new(null, null, new(x, 0, -2), new(x, 0, 2), new(x, 0, -.7f), new(x, 0, .7f));

        // The crossings are passed in reverse order, and a step of 20 is longer than the whole
        // curve.
        var pieces = Straight.Intersection([Across(7), Across(2)], step).Cast<RangeCurve>().ToArray();
        Assert.Equal(3, pieces.Length);
        Assert.Equal((0, 1), (pieces[0].fromT, pieces[2].toT));
        Assert.Equal((pieces[0].toT, pieces[1].toT), (pieces[1].fromT, pieces[2].fromT));
        Assert.Equal(2, Straight[pieces[0].toT].X, .2f);
        Assert.Equal(7, Straight[pieces[1].toT].X, .2f);
        Assert.Same(Straight, Straight.Intersection(Across(12), 1).Single());
        Assert.False(Straight.FirstIntersection(Across(12), 1, out _));
    }

    [Fact]
    public void LoopInALineIsStraightened()
    {
        Vector3[] line = [default, new(2, 0, 0), new(2, 0, 2), new(1, 0, -1), new(0, 0, -2)];
        // The third section crosses the first at X = 4/3. The points between the two outer ones
        // are spread evenly on a straight line, and the array passed in is itself changed.
        new PointsCurve(null, null, line).RemoveLoopFromCurves();
        Near(new(1 / 3f, 0, -1 / 3f), line[1]);
        Near(new(2 / 3f, 0, -2 / 3f), line[2]);
        Assert.Equal(new(1, 0, -1), line[3]);
    }

    sealed record Crossroads(float size) : ICurveNode;

    static void Near(Vector3 expected, Vector3 actual) => Assert.True(Vector3.Distance(expected, actual) < .01f, $"expected {expected}, was {actual}");
}
