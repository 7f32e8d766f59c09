namespace Corvane.Bake.Models;

/// <summary>Builds pieces of clothing that several outfits share, such as belts, pockets and straps.</summary>
/// <remarks>
/// <para>Clothes are attached to the surface of the body, see <see cref="FigureBody.CreateSkin"/>: x runs around the body from the middle of the front,
/// and y is the height above the ground. The hips are at .54 and the neck at 1.1, see <see cref="Figures"/>.</para>
/// <para>A <c>lift</c> is the distance between cloth and body. What lies on top of something else has a larger one.</para>
/// <para>Patches of cloth cover the area between a lower and an upper line, whose heights are relative to the position of the patch.
/// On these lines, <c>across</c> ranges from -1 at the left end to 1 at the right end.</para>
/// </remarks>
/// <param name="body">The surface to which the clothes are attached: the person's body, or the outside of a skirt or coat.</param>
sealed class Garments(Kit kit, Skin body)
{
    /// <summary>The number of faces of a garment around the body.</summary>
    const int FacesAround = 72;

    /// <summary>The edges of garments stay visible if the normals of their faces differ by more than this. In degrees.</summary>
    const float SmoothBelow = 60;

    /// <summary>Adds a piece of cloth all around the body. Its lower edge is turned in.</summary>
    /// <param name="low">The height of the lower edge.</param>
    /// <param name="high">The height of the upper edge.</param>
    public void Wrap(float low, float high, Paint paint, float lift)
    {
        // The first row of faces is the part that is turned in. The others have the same height.
        const int rows = 25;
        const float turnedIn = 1f / rows, hemRise = .004f, hemDepth = .045f;
        AddAround(rows, middle: (low + high) / 2, paint, up => up == 0
            ? (low + hemRise, lift - hemDepth)
            : (low + (high - low) * (up - turnedIn) / (1 - turnedIn), lift));
    }

    /// <summary>Adds the upper part of trousers, from the waist to the top of the legs.</summary>
    /// <param name="waist">The height of the upper edge.</param>
    public void Seat(float waist, Paint paint)
    {
        Wrap(low: .5f, high: waist, paint, lift: .012f);
        // The lower end is a ball as wide as the body. The side of the body is about a quarter of the way around it.
        const float height = .52f, side = .47f;
        float radius = body.At(side, height, lift: .008f).X;
        using (kit.At(0, height, 0))
            kit.Ball(radius, .13f, radius * .87f, paint, 4, smooth: true);
    }

    /// <summary>Adds a belt with rounded edges.</summary>
    /// <param name="height">The height of the middle of the belt.</param>
    public void Belt(float height, Paint paint, float lift, float width = .045f)
    {
        // The cross-section of the belt, from its lower to its upper edge. "Up" is a share of the belt's width.
        (float Lift, float Up)[] profile = [(-.02f, -.5f), (0, -.45f), (.004f, 0), (0, .45f), (-.02f, .5f)];
        int rows = profile.Length - 1;
        AddAround(rows, middle: height, paint, up =>
        {
            var point = profile[(int)MathF.Round(up * rows)];
            return (height + point.Up * width, lift + point.Lift);
        });
    }

    /// <summary>Adds a closed band all around the body.</summary>
    /// <param name="rows">The number of faces from the lower to the upper edge.</param>
    /// <param name="middle">A height between both edges.</param>
    /// <param name="profile">Returns the height and the lift of a point, from the lower edge (0) to the upper one (1).</param>
    void AddAround(int rows, float middle, Paint paint, Func<float, (float Height, float Lift)> profile)
    {
        kit.Surface(Point, FacesAround, rows, (_, _) => paint, inside: new(0, middle, 0), SmoothBelow);

        Vector3 Point(float around, float up)
        {
            var (height, lift) = profile(up);
            return body.At((around - .5f) * FigureBody.Circumference, height, lift);
        }
    }

    /// <summary>Adds a column of buttons.</summary>
    public void Buttons(Paint paint, float lift, float x, params ReadOnlySpan<float> heights)
    {
        foreach (float height in heights)
            using (kit.Turned(body.At(x, height, lift), Vector3.UnitY, body.Out(x, height)))
                kit.Ball(.021f, .021f, .012f, paint, 3, smooth: true);
    }

    /// <summary>Adds a pocket with round lower corners, and a seam below its upper edge.</summary>
    /// <param name="x">The position of the pocket's middle.</param>
    /// <param name="top">The height of its upper edge.</param>
    public void Pocket(float x, float top, float width, float height, Paint paint, float lift)
    {
        kit.Patch(body, (x, top, 0), width, low: across => -height * (.78f + .22f * Skins.Round(across)), high: _ => 0, lift, paint, rim: .016f);
        kit.Patch(body, (x, top, 0), width * .94f, low: _ => -.022f, high: _ => -.014f, lift + .002f, paint.Lighter(.35f));
    }

    /// <summary>Adds a strap that leads from the chest over the shoulder to the back.</summary>
    /// <param name="side">1 for the person's left shoulder, -1 for the right one.</param>
    /// <param name="x">The position of the lower end on the chest.</param>
    /// <param name="y">The height of this end.</param>
    public void Strap(int side, float x, float y, Paint paint, float lift)
    {
        const float halfWidth = .036f;
        // In front, the strap follows the surface of the body. Its other points don't depend on the person's girth.
        Vector3 chest = body.At(x, y, lift - .012f), collarbone = body.At(x * 1.06f, .97f, .03f);
        Vector3 shoulder = new(x * 1.02f, 1.075f, .05f), behindShoulder = new(x * .96f, 1.05f, -.12f), back = new(side * .1f, .9f, -.27f);
        kit.Tube([(chest, halfWidth), (collarbone, halfWidth), (shoulder, halfWidth), (behindShoulder, halfWidth), (back, halfWidth)],
            paint, flat: .36f, middle: new(x * .9f, .82f, -.02f));
    }
}
