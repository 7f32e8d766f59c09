namespace Corvane.Bake.Models;

/// <summary>Builds boxes and beams.</summary>
static class Solids
{
    /// <summary>Adds a box with chamfered edges. The chamfers have a lighter colour, as if light fell on them.</summary>
    /// <param name="taper">How much narrower the top is than the bottom, as a share of the width.</param>
    /// <param name="shine">How much lighter the chamfers are, from 0 to 1.</param>
    public static void Box(this Kit kit, float width, float height, float depth, Paint paint, float chamfer = .04f, float taper = 0, float shine = .1f)
    {
        float largest = MathF.Max(width, MathF.Max(height, depth)), smallest = MathF.Min(width, MathF.Min(height, depth));
        if (kit.IsTooSmall(largest * .6f + smallest))
            return;
        if (kit.IsFar && chamfer < .07f)
            chamfer = 0;

        float halfWidth = width / 2, halfDepth = depth / 2, cut = MathF.Min(chamfer, smallest * .45f);
        var inside = new Vector3(0, height / 2, 0);
        var edge = paint.Lighter(shine);

        // The edges are chamfered, so each corner of the box consists of three points, one on each face.
        Vector3 Tapered(float x, float y, float z) => new(x * (1 - taper * y / height), y, z * (1 - taper * y / height));
        Vector3 OnX(int x, int y, int z) => Tapered(x * halfWidth, y > 0 ? height - cut : cut, z * (halfDepth - cut));
        Vector3 OnY(int x, int y, int z) => Tapered(x * (halfWidth - cut), y > 0 ? height : 0, z * (halfDepth - cut));
        Vector3 OnZ(int x, int y, int z) => Tapered(x * (halfWidth - cut), y > 0 ? height - cut : cut, z * halfDepth);

        foreach (int side in Sides)
        {
            kit.Face(inside, paint, OnX(side, -1, -1), OnX(side, 1, -1), OnX(side, 1, 1), OnX(side, -1, 1));
            kit.Face(inside, paint, OnY(-1, side, -1), OnY(1, side, -1), OnY(1, side, 1), OnY(-1, side, 1));
            kit.Face(inside, paint, OnZ(-1, -1, side), OnZ(1, -1, side), OnZ(1, 1, side), OnZ(-1, 1, side));
            if (cut <= 0)
                continue;
            foreach (int other in Sides)
            {
                kit.Face(inside, edge, OnX(side, other, -1), OnX(side, other, 1), OnY(side, other, 1), OnY(side, other, -1));
                kit.Face(inside, edge, OnZ(-1, side, other), OnZ(1, side, other), OnY(1, side, other), OnY(-1, side, other));
                kit.Face(inside, edge, OnX(side, -1, other), OnX(side, 1, other), OnZ(side, 1, other), OnZ(side, -1, other));
                foreach (int third in Sides)
                    kit.Face(inside, edge, OnX(side, other, third), OnY(side, other, third), OnZ(side, other, third));
            }
        }
    }

    /// <summary>The values -1 and 1, for loops that build something on two opposite sides.</summary>
    public static ReadOnlySpan<int> Sides => [-1, 1];

    /// <summary>Adds a beam with a rectangular cross-section between two points.</summary>
    public static void Beam(this Kit kit, Vector3 from, Vector3 to, float width, float height, Paint paint)
    {
        if (kit.IsTooSmall(MathF.Min(width, height) * 3.6f))
            return;
        var along = Vector3.Normalize(to - from);
        var across = Vector3.Normalize(Vector3.Cross(MathF.Abs(along.Y) > .95f ? Vector3.UnitZ : Vector3.UnitY, along)) * (width / 2);
        var up = Vector3.Normalize(Vector3.Cross(along, across)) * (height / 2);
        var inside = (from + to) / 2;
        Vector3 Corner(Vector3 end, int side, int top) => end + across * side + up * top;
        foreach (int side in Sides)
        {
            kit.Face(inside, paint, Corner(from, side, -1), Corner(from, side, 1), Corner(to, side, 1), Corner(to, side, -1));
            kit.Face(inside, side * up.Y > 0 ? paint.Lighter(.08f) : paint,
                Corner(from, -1, side), Corner(from, 1, side), Corner(to, 1, side), Corner(to, -1, side));
        }
        foreach (var end in (ReadOnlySpan<Vector3>)[from, to])
            kit.Face(inside, paint, Corner(end, -1, -1), Corner(end, 1, -1), Corner(end, 1, 1), Corner(end, -1, 1));
    }
}
