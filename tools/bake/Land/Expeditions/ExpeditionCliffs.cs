using Corvane.Bake.Models;

namespace Corvane.Bake.Land;

/// <summary>Builds the rocks around raised ground, with grass that hangs over their edges. Wide cliffs rise in two steps.</summary>
sealed class ExpeditionCliffs(ExpeditionMap map, Kit kit)
{
    /// <summary>The average distance between two corners of a cliff's edge, in squares.</summary>
    const float Section = .52f;

    /// <summary>How often a fallen stone lies below a corner of a cliff's edge, from 0 (never) to 1 (always).</summary>
    const float Rubble = .3f;

    /// <summary>The points of a cliff's outline, seen from the side, from the foot to the edge.</summary>
    /// <remarks>
    /// <c>Share</c> is the height of the point, as a fraction of the cliff's height. <c>Out</c> is how far the point is outside the edge, in squares.
    /// <c>Uneven</c> is the maximum random deviation of both.
    /// </remarks>
    static readonly (float Share, float Out, float Uneven)[] Profile = [(-.03f, .15f, .06f), (.34f, .1f, .1f), (.7f, .03f, .1f), (1, -.02f, 0)];

    /// <summary>A small part of the cliffs: a section of rock, a fallen stone or a tuft of grass.</summary>
    /// <param name="At">The position of the piece, which decides which block of the ground it belongs to.</param>
    /// <param name="Build">Adds the piece to the model.</param>
    public readonly record struct Piece(Vector2 At, Action Build);

    /// <summary>A corner of a cliff's edge, seen from above, and the rock below it.</summary>
    /// <param name="Out">The direction away from the cliff.</param>
    /// <param name="Stone">The points of the rock below this corner, from the foot to the edge.</param>
    /// <param name="Grass">How far the grass hangs down.</param>
    readonly record struct Corner(Vector2 At, Vector2 Out, Vector3[] Stone, float Grass);

    /// <summary>Returns the lower and the upper step of the cliffs.</summary>
    /// <remarks>
    /// <c>Inside</c> is the distance from the border of the shape to the edge of the step, in squares. It is negative if the edge is outside the shape.
    /// The step rises from the height <c>Foot</c> to <c>Top</c>.
    /// </remarks>
    public static IEnumerable<(Shape Shape, float Inside, float Foot, float Top)> Rises(ExpeditionMap map) =>
        [(map.Rock, .06f, 0, .74f), (map.Peak, -.1f, .74f, 1.28f)];

    /// <summary>Returns the height of the ground at a point. It isn't exact at the edges of cliffs.</summary>
    public static float HeightAt(ExpeditionMap map, Vector2 at) => Rises(map).LastOrDefault(rise => rise.Shape[at] > rise.Inside).Top;

    public IEnumerable<Piece> Build() =>
    [
        .. Rises(map).SelectMany(rise => rise.Shape.Lines(rise.Inside).SelectMany(line => Surround(Break(rise.Shape, line, rise.Foot, rise.Top), rise.Top))),
        .. map.Reach.Cells.Select(square => new Vector2(square.x + kit.Random(0, 1), square.y + kit.Random(0, 1)))
            .Where(at => map.Rock[at] > .3f && MathF.Abs(map.Peak[at]) > .25f && Spots.At(at, 1.5f, 32) > .5f).Select(at => new Piece(at, () => AddTuft(at))),
    ];

    /// <summary>Returns the corners of a cliff's edge, at uneven distances.</summary>
    Corner[] Break(Shape shape, Vector2[] line, float foot, float top)
    {
        float length = line.Select((at, i) => Vector2.Distance(at, line[(i + 1) % line.Length])).Sum(), walked = 0;
        int count = Math.Max(7, (int)MathF.Round(length / Section));
        var corners = new List<Corner>();
        float next = 0;
        for (int i = 0; i < line.Length; i++)
        {
            Vector2 from = line[i], edge = line[(i + 1) % line.Length] - from;
            for (float step = edge.Length(); corners.Count < count && next <= walked + step; next = (corners.Count + kit.Random(-.28f, .28f)) * length / count)
                corners.Add(Stand(from + edge * Math.Clamp((next - walked) / step, 0, 1)));
            walked += edge.Length();
        }
        return [.. corners];

        Corner Stand(Vector2 at)
        {
            var outwards = -shape.Inwards(at);
            return new(at, outwards, [.. Profile.Select(row =>
            {
                var position = at + outwards * (row.Out + kit.Random(-row.Uneven, row.Uneven));
                return ToKit(position, foot + (top - foot) * (row.Share + kit.Random(-row.Uneven, row.Uneven)));
            })], kit.Random(.04f, .2f));
        }
    }

    IEnumerable<Piece> Surround(Corner[] corners, float top)
    {
        for (int i = 0; i < corners.Length; i++)
        {
            var (left, right) = (corners[i], corners[(i + 1) % corners.Length]);
            var middle = (left.At + right.At) / 2;
            var (inside, below) = (ToKit(middle - left.Out - right.Out, top - .4f), ToKit(middle, -99));
            yield return new(middle, () =>
            {
                float shade = kit.Random(.84f, 1.08f);
                for (int row = 0; row + 1 < Profile.Length; row++)
                    kit.Face(inside, ((Paint)0x8D8386).Mix(0xCDC3BC, row / 2f) * shade * kit.Random(.95f, 1.04f),
                        left.Stone[row], right.Stone[row], right.Stone[row + 1], left.Stone[row + 1]);
                kit.Face(inside, (Paint)0x75A548 * kit.Random(.96f, 1.04f),
                    Edge(left, .04f, -left.Grass), Edge(right, .04f, -right.Grass), Edge(right, .07f, .006f), Edge(left, .07f, .006f));
                kit.Face(below, 0xA6CE69, Edge(left, .07f, .006f), Edge(right, .07f, .006f), Edge(right, -.06f, .006f), Edge(left, -.06f, .006f));
                // The grass on top of the cliff ends at a curved line, but the edge is straight between two corners. This face fills the gap.
                kit.Face(below, 0x90BC58, Edge(left, 0, -.004f), Edge(right, 0, -.004f), Edge(right, -.3f, -.004f), Edge(left, -.3f, -.004f));
            });
            if (kit.Random(0, 1) < Rubble)
                yield return new(middle, () => AddStone(left));
        }

        Vector3 Edge(Corner corner, float outside, float above) => ToKit(corner.At + corner.Out * outside, top + above);
    }

    /// <summary>Adds a fallen stone at the foot of the cliff.</summary>
    void AddStone(Corner from)
    {
        float size = kit.Random(.09f, .2f);
        var at = from.At + from.Out * kit.Random(.16f, .3f);
        using (kit.At(at.X, from.Stone[0].Y + size * .4f, at.Y, kit.Random(0, 360)))
            kit.Ball(size, size * .75f, size * .9f, (_, facing) => (Paint)0xB5ABA8 * (.84f + .24f * facing.Y), 0, .3f);
    }

    /// <summary>Adds a tuft of grass on top of a cliff. It looks like those on the meadow, which are sprites.</summary>
    void AddTuft(Vector2 at)
    {
        using var scope = kit.At(at.X, HeightAt(map, at), at.Y);
        for (int blade = 0; blade < 5; blade++)
        {
            var (sin, cos) = MathF.SinCos(blade * 1.26f + kit.Random(-.4f, .4f));
            var (root, lean) = (new Vector3(cos * .05f, 0, sin * .05f), new Vector3(cos * .09f, kit.Random(.1f, .19f), sin * .09f));
            kit.Sheet(((Paint)0x5F9A3C).Mix(0x7DB548, kit.Random(0, 1)),
                root - new Vector3(.022f, 0, -.022f), root + new Vector3(.022f, 0, -.022f), root + lean);
        }
    }

    static Vector3 ToKit(Vector2 at, float height) => new(at.X, height, at.Y);
}
