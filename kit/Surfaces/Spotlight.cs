using System.Runtime.InteropServices;

namespace Corvane.Kit;

/// <summary>Covers everything with a dark veil, except for some holes with bright edges. The holes may move all the time, because redrawing is cheap.</summary>
public sealed class Spotlight : Graphic
{
    /// <summary>The width of the bright line along the edge of a hole, of the glow outside of it, and of the fading rims that make the line look smooth.</summary>
    const float Line = 9, Glow = 24, Rim = 1.5f;

    const float CornerRadius = 16;

    /// <summary>The number of straight lines that form a rounded corner.</summary>
    const int CornerPieces = 5;

    /// <summary>The longest piece of a hole's edge. Where holes overlap, the bright line is left out piece by piece.</summary>
    const float LongestPiece = 60;

    List<Vector2> _points = [], _lastPoints = [];

    /// <summary>The index after the last point of each hole, in <see cref="_points"/> and <see cref="_lastPoints"/>.</summary>
    List<int> _ends = [], _lastEnds = [];

    readonly List<float> _levels = [];
    readonly List<Gap> _gaps = [];

    public Spotlight()
    {
        TakesPointers = false;
        Color = Palette.Dim;
        Rect.Anchor = Anchor.Fill;
        Rect.Margins = 0;
    }

    /// <summary>The opacity of the dark veil that covers the screen, from 0 to 1.</summary>
    public float Strength { get; set => Set(ref field, value, Dirty.Mesh); }

    /// <summary>Removes all holes. Add the new ones with <see cref="AddHole"/>, then call <see cref="Show"/>.</summary>
    public void Begin()
    {
        (_points, _lastPoints) = (_lastPoints, _points);
        (_ends, _lastEnds) = (_lastEnds, _ends);
        _points.Clear();
        _ends.Clear();
    }

    /// <summary>Adds a hole with rounded corners.</summary>
    /// <param name="corners">The corners of a convex shape, counterclockwise, in the space of this rectangle.</param>
    public void AddHole(ReadOnlySpan<Vector2> corners)
    {
        int first = _points.Count;
        for (int i = 0; i < corners.Length; i++)
        {
            Vector2 at = corners[i], before = corners[(i + corners.Length - 1) % corners.Length], after = corners[(i + 1) % corners.Length];
            // The rounded corner begins and ends on the two sides that meet here.
            Vector2 from = Towards(at, before), to = Towards(at, after);
            if (i > 0)
                AddLine(_points[^1], from);
            for (int piece = 0; piece <= CornerPieces; piece++)
            {
                float t = piece / (float)CornerPieces;
                _points.Add(Vector2.Lerp(Vector2.Lerp(from, at, t), Vector2.Lerp(at, to, t), t));
            }
        }
        AddLine(_points[^1], _points[first]);
        _ends.Add(_points.Count);
    }

    /// <summary>Redraws the veil if the holes have changed since the last call.</summary>
    public void Show()
    {
        if (!CollectionsMarshal.AsSpan(_points).SequenceEqual(CollectionsMarshal.AsSpan(_lastPoints)) || _ends.Count != _lastEnds.Count)
            MarkDirty(Dirty.Mesh);
    }

    protected override void BuildMesh(UIMesh mesh)
    {
        if (Strength <= 0)
            return;
        AddVeil(mesh);
        for (int hole = 0; hole < _ends.Count; hole++)
            AddEdge(mesh, hole);
    }

    /// <summary>Returns the point at which a rounded corner begins, on the side that leads to the next corner.</summary>
    static Vector2 Towards(Vector2 corner, Vector2 next) =>
        corner + Vector2.Normalize(next - corner) * MathF.Min(CornerRadius, Vector2.Distance(corner, next) / 2);

    /// <summary>Adds points between two corners of a hole, so that no piece of its edge is too long.</summary>
    void AddLine(Vector2 from, Vector2 to)
    {
        int pieces = (int)(Vector2.Distance(from, to) / LongestPiece) + 1;
        for (int i = 1; i < pieces; i++)
            _points.Add(Vector2.Lerp(from, to, i / (float)pieces));
    }

    ReadOnlySpan<Vector2> Hole(int index)
    {
        int first = index == 0 ? 0 : _ends[index - 1];
        return CollectionsMarshal.AsSpan(_points)[first.._ends[index]];
    }

    /// <summary>Adds the veil. It is cut into horizontal bands at the height of each point of a hole's edge, so that all pieces have four corners.</summary>
    void AddVeil(UIMesh mesh)
    {
        var area = Rect.Local;
        _levels.Clear();
        _levels.Add(area.Y);
        _levels.Add(area.Top);
        foreach (var point in _points)
            if (point.Y > area.Y && point.Y < area.Top)
                _levels.Add(point.Y);
        _levels.Sort();
        for (int i = 1; i < _levels.Count; i++)
            if (_levels[i] - _levels[i - 1] > .01f)
                AddBand(mesh, area, _levels[i - 1], _levels[i]);
    }

    /// <summary>Adds a horizontal band of the veil, without the gaps where it crosses holes.</summary>
    void AddBand(UIMesh mesh, RectF area, float low, float high)
    {
        _gaps.Clear();
        for (int hole = 0; hole < _ends.Count; hole++)
            if (FindGap(Hole(hole), low, high) is { } gap)
                _gaps.Add(gap);
        _gaps.Sort();
        var left = new Crossing(area.X, area.X);
        foreach (var gap in _gaps)
        {
            if (gap.Left.IsRightOf(left))
                AddPiece(mesh, low, high, left, gap.Left);
            if (gap.Right.IsRightOf(left))
                left = gap.Right;
        }
        AddPiece(mesh, low, high, left, new(MathF.Max(left.Low, area.Right), MathF.Max(left.High, area.Right)));
    }

    /// <summary>Adds the part of a band between two crossings.</summary>
    void AddPiece(UIMesh mesh, float low, float high, Crossing left, Crossing right)
    {
        var color = Color.Fade(Strength);
        UIVertex a = new(new(left.Low, low), default, color), b = new(new(left.High, high), default, color);
        UIVertex c = new(new(right.High, high), default, color), d = new(new(right.Low, low), default, color);
        mesh.Add(a, b, c);
        mesh.Add(a, c, d);
    }

    /// <summary>Returns the gap between the two edges of a hole that cross a band. Null if the hole is above or below the band.</summary>
    static Gap? FindGap(ReadOnlySpan<Vector2> hole, float low, float high)
    {
        float middle = (low + high) / 2;
        Gap? found = null;
        for (int i = 0; i < hole.Length; i++)
        {
            Vector2 a = hole[i], b = hole[(i + 1) % hole.Length];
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

    /// <summary>Adds the bright line along the edge of a hole, and the glow on both sides of it.</summary>
    void AddEdge(UIMesh mesh, int hole)
    {
        const float half = Line / 2;
        var light = Tone.Honey.Light;
        Color bright = light.Fade(Strength), clear = light.Fade(0);
        AddStrip(mesh, hole, half, half + Glow, light.Fade(.5f * Strength), clear);
        AddStrip(mesh, hole, -half - Glow / 2, -half, clear, light.Fade(.3f * Strength));
        AddStrip(mesh, hole, -half, half, bright, bright);
        AddStrip(mesh, hole, half, half + Rim, bright, clear);
        AddStrip(mesh, hole, -half - Rim, -half, clear, bright);
    }

    /// <summary>Adds a strip along the edge of a hole. If holes overlap, the strip runs around all of them together.</summary>
    /// <param name="mesh">The mesh that gets the strip.</param>
    /// <param name="hole">The index of the hole.</param>
    /// <param name="from">The distance from the edge of the hole to the first side of the strip. Positive distances are outside the hole.</param>
    /// <param name="to">The distance from the edge of the hole to the other side of the strip.</param>
    /// <param name="near">The colour of the first side.</param>
    /// <param name="far">The colour of the other side.</param>
    void AddStrip(UIMesh mesh, int hole, float from, float to, Color near, Color far)
    {
        var points = Hole(hole);
        for (int i = 0; i < points.Length; i++)
        {
            Vector2 a = points[i], b = points[(i + 1) % points.Length];
            if (a == b || IsInOther(hole, (a + b) / 2))
                continue;
            Vector2 outA = Outwards(points, i), outB = Outwards(points, (i + 1) % points.Length);
            UIVertex nearA = new(a + outA * from, default, near), farA = new(a + outA * to, default, far);
            UIVertex nearB = new(b + outB * from, default, near), farB = new(b + outB * to, default, far);
            mesh.Add(nearA, farA, farB);
            mesh.Add(nearA, farB, nearB);
        }
    }

    /// <summary>Returns the direction that leads away from the hole at one of its points.</summary>
    static Vector2 Outwards(ReadOnlySpan<Vector2> points, int index)
    {
        var direction = points[(index + 1) % points.Length] - points[(index + points.Length - 1) % points.Length];
        return direction == default ? default : Vector2.Normalize(new(direction.Y, -direction.X));
    }

    bool IsInOther(int hole, Vector2 point)
    {
        for (int other = 0; other < _ends.Count; other++)
            if (other != hole && IsInside(Hole(other), point))
                return true;
        return false;
    }

    /// <summary>Whether a point is inside a hole, or at most 3 units outside of it.</summary>
    static bool IsInside(ReadOnlySpan<Vector2> hole, Vector2 point)
    {
        const float Tolerance = 3;
        for (int i = 0; i < hole.Length; i++)
        {
            Vector2 a = hole[i], edge = hole[(i + 1) % hole.Length] - a;
            if (edge != default && Vector2.Dot(point - a, Vector2.Normalize(new(edge.Y, -edge.X))) > Tolerance)
                return false;
        }
        return true;
    }

    /// <summary>The x positions at which a line crosses the lower and the upper edge of a band.</summary>
    readonly record struct Crossing(float Low, float High)
    {
        /// <summary>Returns whether the middle of this line is farther to the right.</summary>
        public bool IsRightOf(Crossing other) => Low + High > other.Low + other.High;
    }

    /// <summary>The part of a band that is inside a hole. Gaps are sorted from left to right.</summary>
    readonly record struct Gap(Crossing Left, Crossing Right) : IComparable<Gap>
    {
        public int CompareTo(Gap other) => (Left.Low + Left.High).CompareTo(other.Left.Low + other.Left.High);
    }
}
