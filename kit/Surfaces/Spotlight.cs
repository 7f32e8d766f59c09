using System.Runtime.InteropServices;

namespace Corvane.Kit;

/// <summary>Covers everything with a dark veil, except for some holes with bright edges. The holes may move all the time, because redrawing is cheap.</summary>
public sealed class Spotlight : Graphic
{
    const float Edge = 9, Corner = 16, Glow = 24;

    /// <summary>The number of straight lines that form a rounded corner.</summary>
    const int CornerPieces = 5;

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
        (_points, _lastPoints, _ends, _lastEnds) = (_lastPoints, _points, _lastEnds, _ends);
        _points.Clear();
        _ends.Clear();
    }

    /// <summary>Adds a hole with rounded corners.</summary>
    /// <param name="corners">The corners of a convex shape, counterclockwise, in the space of this rectangle.</param>
    public void AddHole(ReadOnlySpan<Vector2> corners)
    {
        for (int i = 0; i < corners.Length; i++)
        {
            Vector2 at = corners[i], before = corners[(i + corners.Length - 1) % corners.Length], after = corners[(i + 1) % corners.Length];
            Vector2 from = Towards(at, before), to = Towards(at, after);
            if (i > 0)
                AddLine(_points[^1], from);
            for (int piece = 0; piece <= CornerPieces; piece++)
            {
                float t = piece / (float)CornerPieces;
                _points.Add(Vector2.Lerp(Vector2.Lerp(from, at, t), Vector2.Lerp(at, to, t), t));
            }
        }
        AddLine(_points[^1], _points[_ends.Count > 0 ? _ends[^1] : 0]);
        _ends.Add(_points.Count);
    }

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
        {
            var light = Tone.Honey.Light;
            AddStrip(mesh, hole, Edge / 2, Edge / 2 + Glow, light.Fade(.5f * Strength), light.Fade(0));
            AddStrip(mesh, hole, -Edge / 2 - Glow / 2, -Edge / 2, light.Fade(0), light.Fade(.3f * Strength));
            AddStrip(mesh, hole, -Edge / 2, Edge / 2, light.Fade(Strength), light.Fade(Strength));
            AddStrip(mesh, hole, Edge / 2, Edge / 2 + 1.5f, light.Fade(Strength), light.Fade(0));
            AddStrip(mesh, hole, -Edge / 2 - 1.5f, -Edge / 2, light.Fade(0), light.Fade(Strength));
        }
    }

    static Vector2 Towards(Vector2 from, Vector2 to) => from + Vector2.Normalize(to - from) * MathF.Min(Corner, Vector2.Distance(from, to) / 2);

    /// <summary>Adds points between two corners of a hole, because a bright edge is drawn piece by piece. Pieces in another hole are left out.</summary>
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

    void AddBand(UIMesh mesh, RectF area, float low, float high)
    {
        _gaps.Clear();
        for (int hole = 0; hole < _ends.Count; hole++)
            if (FindGap(Hole(hole), low, high) is { } gap)
                _gaps.Add(gap);
        _gaps.Sort();
        float left = area.X, leftAbove = area.X;
        foreach (var gap in _gaps)
        {
            if (gap.Left + gap.LeftAbove > left + leftAbove)
                AddPiece(mesh, low, high, (left, leftAbove), (gap.Left, gap.LeftAbove));
            if (gap.Right + gap.RightAbove > left + leftAbove)
                (left, leftAbove) = (gap.Right, gap.RightAbove);
        }
        AddPiece(mesh, low, high, (left, leftAbove), (MathF.Max(left, area.Right), MathF.Max(leftAbove, area.Right)));
    }

    void AddPiece(UIMesh mesh, float low, float high, (float Low, float High) left, (float Low, float High) right)
    {
        var color = Color.Fade(Strength);
        UIVertex a = new(new(left.Low, low), default, color), b = new(new(left.High, high), default, color);
        UIVertex c = new(new(right.High, high), default, color), d = new(new(right.Low, low), default, color);
        mesh.Add(a, b, c);
        mesh.Add(a, c, d);
    }

    static Gap? FindGap(ReadOnlySpan<Vector2> hole, float low, float high)
    {
        float middle = (low + high) / 2;
        Gap? found = null;
        for (int i = 0; i < hole.Length; i++)
        {
            Vector2 a = hole[i], b = hole[(i + 1) % hole.Length];
            if (a.Y > middle == b.Y > middle)
                continue;
            float slope = (b.X - a.X) / (b.Y - a.Y), x = a.X + (low - a.Y) * slope, above = a.X + (high - a.Y) * slope;
            found = found is not { } gap ? new(x, above, x, above)
                : x + above < gap.Left + gap.LeftAbove ? gap with { Left = x, LeftAbove = above } : gap with { Right = x, RightAbove = above };
        }
        return found;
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

    /// <summary>The x positions of the left and right edge of a hole in a horizontal band: at the bottom of the band, and at its top (<c>Above</c>).</summary>
    readonly record struct Gap(float Left, float LeftAbove, float Right, float RightAbove) : IComparable<Gap>
    {
        public int CompareTo(Gap other) => (Left + LeftAbove).CompareTo(other.Left + other.LeftAbove);
    }
}
