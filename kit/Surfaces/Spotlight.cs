using System.Runtime.InteropServices;

namespace Corvane.Kit;

/// <summary>Covers everything with a dark veil, except for some holes with bright edges. The holes may move all the time, because redrawing is cheap.</summary>
/// <remarks>To change the holes, call <see cref="Begin"/>, <see cref="AddHole"/> for each of them, and <see cref="Show"/>.</remarks>
public sealed class Spotlight : Graphic
{
    /// <summary>The width of the bright line along the edge of a hole, of the glow outside of it, and of the fading rims that make it look smooth.</summary>
    const float Line = 9, Glow = 24, Rim = 1.5f;

    const float CornerRadius = 16;

    /// <summary>The number of straight lines that form a rounded corner.</summary>
    const int CornerPieces = 5;

    /// <summary>The longest piece of a hole's edge. Where holes overlap, the bright line is left out piece by piece.</summary>
    const float LongestPiece = 60;

    /// <summary>The points of all holes, one hole after another.</summary>
    List<Vector2> _points = [];

    /// <summary>The index after the last point of each hole in <see cref="_points"/>.</summary>
    List<int> _ends = [];

    /// <summary>The holes before the last call of <see cref="Begin"/>. If they were the same, nothing is redrawn.</summary>
    List<Vector2> _lastPoints = [];
    List<int> _lastEnds = [];

    // Used again for each hole or mesh, so that moving holes need no new memory.
    readonly List<Vector2> _hull = [];
    readonly List<float> _levels = [];
    readonly List<HoleOutline.Gap> _gaps = [];

    public Spotlight()
    {
        TakesPointers = false;
        Color = Palette.Dim;
        Rect.Anchor = Anchor.Fill;
        Rect.Margins = 0;
    }

    /// <summary>The strength of the veil and the bright edges, from 0 (invisible) to 1.</summary>
    public float Strength { get; set => Set(ref field, value, Dirty.Mesh); }

    /// <summary>Removes all holes.</summary>
    public void Begin()
    {
        (_points, _lastPoints) = (_lastPoints, _points);
        (_ends, _lastEnds) = (_lastEnds, _ends);
        _points.Clear();
        _ends.Clear();
    }

    /// <summary>Adds a hole with rounded corners around some points. Does nothing if they enclose no area.</summary>
    /// <param name="points">At least one point, in the space of this rectangle.</param>
    /// <param name="minSize">The minimum width or height of the hole. A smaller one is enlarged around its centre.</param>
    public void AddHole(ReadOnlySpan<Vector2> points, float minSize = 0)
    {
        _hull.Clear();
        _hull.AddRange(points);
        ConvexHull.KeepOutermost(_hull);
        if (_hull.Count <= 2)
            return;
        ConvexHull.Widen(_hull, minSize);
        AddOutline(CollectionsMarshal.AsSpan(_hull));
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

    /// <summary>Adds the points of a hole's edge.</summary>
    /// <param name="corners">The corners of a convex shape, counterclockwise.</param>
    void AddOutline(ReadOnlySpan<Vector2> corners)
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

    /// <summary>Returns the point where a rounded corner meets the side that leads to a neighbouring corner.</summary>
    static Vector2 Towards(Vector2 corner, Vector2 next) =>
        corner + Vector2.Normalize(next - corner) * MathF.Min(CornerRadius, Vector2.Distance(corner, next) / 2);

    /// <summary>Adds points between two corners of a hole, so that no piece of its edge is too long.</summary>
    void AddLine(Vector2 from, Vector2 to)
    {
        int pieces = (int)(Vector2.Distance(from, to) / LongestPiece) + 1;
        for (int i = 1; i < pieces; i++)
            _points.Add(Vector2.Lerp(from, to, i / (float)pieces));
    }

    HoleOutline Hole(int index)
    {
        int first = index == 0 ? 0 : _ends[index - 1];
        return new(CollectionsMarshal.AsSpan(_points)[first.._ends[index]]);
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
    /// <remarks>If slanting edges of two holes cross within the band, the veil is slightly inexact there. The bright line is drawn over it.</remarks>
    void AddBand(UIMesh mesh, RectF area, float low, float high)
    {
        _gaps.Clear();
        for (int hole = 0; hole < _ends.Count; hole++)
            if (Hole(hole).FindGap(low, high) is { } gap)
                _gaps.Add(gap);
        _gaps.Sort();
        var left = new HoleOutline.Crossing(area.X, area.X);
        foreach (var gap in _gaps)
        {
            if (gap.Left.IsRightOf(left))
                AddPiece(mesh, low, high, left, gap.Left);
            if (gap.Right.IsRightOf(left))
                left = gap.Right;
        }
        AddPiece(mesh, low, high, left, new(MathF.Max(left.Low, area.Right), MathF.Max(left.High, area.Right)));
    }

    /// <summary>Adds the part of a band between two edges.</summary>
    void AddPiece(UIMesh mesh, float low, float high, HoleOutline.Crossing left, HoleOutline.Crossing right)
    {
        var color = Color.Fade(Strength);
        UIVertex a = new(new(left.Low, low), default, color), b = new(new(left.High, high), default, color);
        UIVertex c = new(new(right.High, high), default, color), d = new(new(right.Low, low), default, color);
        mesh.Add(a, b, c);
        mesh.Add(a, c, d);
    }

    /// <summary>Adds the bright line along the edge of a hole, and the glow on both sides of it.</summary>
    void AddEdge(UIMesh mesh, int hole)
    {
        const float half = Line / 2;
        var light = Tone.Honey.Light;
        Color bright = light.Fade(Strength), clear = light.Fade(0);
        // The glow outside and inside the hole, then the line itself.
        AddStrip(mesh, hole, half, half + Glow, light.Fade(.5f * Strength), clear);
        AddStrip(mesh, hole, -half - Glow / 2, -half, clear, light.Fade(.3f * Strength));
        AddStrip(mesh, hole, -half, half, bright, bright);
        // The smooth rims of the line.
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
        var outline = Hole(hole);
        for (int i = 0; i < outline.Count; i++)
        {
            Vector2 a = outline[i], b = outline[i + 1];
            if (a == b || IsInOther(hole, (a + b) / 2))
                continue;
            Vector2 outA = outline.Outwards(i), outB = outline.Outwards(i + 1);
            UIVertex nearA = new(a + outA * from, default, near), farA = new(a + outA * to, default, far);
            UIVertex nearB = new(b + outB * from, default, near), farB = new(b + outB * to, default, far);
            mesh.Add(nearA, farA, farB);
            mesh.Add(nearA, farB, nearB);
        }
    }

    bool IsInOther(int hole, Vector2 point)
    {
        for (int other = 0; other < _ends.Count; other++)
            if (other != hole && Hole(other).Contains(point))
                return true;
        return false;
    }
}
