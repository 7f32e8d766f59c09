namespace Corvane.Kit;

/// <summary>The edge of a hole in the veil of a <see cref="Spotlight"/>: the points of a convex shape, counterclockwise.</summary>
readonly ref struct HoleOutline(ReadOnlySpan<Vector2> points)
{
    readonly ReadOnlySpan<Vector2> _points = points;

    public int Count => _points.Length;

    /// <summary>The point with this index. After the last point, the outline continues with the first one.</summary>
    public Vector2 this[int index] => _points[index % _points.Length];

    /// <summary>Returns the direction that leads away from the hole at one of its points.</summary>
    public Vector2 Outwards(int index)
    {
        var direction = this[index + 1] - this[index + Count - 1];
        return direction == default ? default : Vector2.Normalize(new(direction.Y, -direction.X));
    }

    /// <summary>Whether a point is inside the hole, or at most 3 units outside of it.</summary>
    public bool Contains(Vector2 point)
    {
        const float Tolerance = 3;
        for (int i = 0; i < Count; i++)
        {
            Vector2 a = this[i], edge = this[i + 1] - a;
            if (edge != default && Vector2.Dot(point - a, Vector2.Normalize(new(edge.Y, -edge.X))) > Tolerance)
                return false;
        }
        return true;
    }

    /// <summary>Returns the part of a horizontal band that is inside the hole. Null if the hole is above or below the band.</summary>
    /// <param name="low">The y position of the band's lower edge.</param>
    /// <param name="high">The y position of the band's upper edge. No point of the outline may be between the two.</param>
    public Gap? FindGap(float low, float high)
    {
        float middle = (low + high) / 2;
        Gap? found = null;
        for (int i = 0; i < Count; i++)
        {
            Vector2 a = this[i], b = this[i + 1];
            bool isCrossing = a.Y > middle != b.Y > middle;
            if (!isCrossing)
                continue;
            float slope = (b.X - a.X) / (b.Y - a.Y);
            var crossing = new Crossing(a.X + (low - a.Y) * slope, a.X + (high - a.Y) * slope);
            if (found is not { } gap)
                found = new(crossing, crossing);
            else if (gap.Left.IsRightOf(crossing))
                found = gap with { Left = crossing };
            else
                found = gap with { Right = crossing };
        }
        return found;
    }

    /// <summary>The x positions at which a line crosses the lower and the upper edge of a band.</summary>
    public readonly record struct Crossing(float Low, float High)
    {
        /// <summary>Returns whether the middle of this line is farther to the right.</summary>
        public bool IsRightOf(Crossing other) => Low + High > other.Low + other.High;
    }

    /// <summary>The part of a band between two edges of a hole. Gaps are sorted from left to right.</summary>
    public readonly record struct Gap(Crossing Left, Crossing Right) : IComparable<Gap>
    {
        public int CompareTo(Gap other) => (Left.Low + Left.High).CompareTo(other.Left.Low + other.Left.High);
    }
}
