namespace Corvane.Bake.Models;

/// <summary>Builds the hull of trading ships, without masts and cabin.</summary>
/// <remarks>
/// The bow points towards +z. Most methods describe a position along the ship by a number from 0 (the stern) to 1 (the bow),
/// and a side by -1 or 1.
/// </remarks>
static class ShipHulls
{
    /// <summary>The height of the deck.</summary>
    public const float Deck = .55f;

    /// <summary>The height of the lowest edge of the hull, and the height up to which it is red.</summary>
    const float Keel = -.12f, RedTop = .26f;

    /// <summary>The number of faces of each plank along the ship, and the number of the deck's boards.</summary>
    const int Steps = 20;

    /// <summary>Builds the hull. Its lower part is red, and partly in the water, whose surface is at y = 0.</summary>
    /// <param name="paint">The colour of every second plank above the red part. The others are a little lighter.</param>
    public static void ShipHull(this Kit kit, Paint paint)
    {
        Planks(kit, paint);
        Rails(kit);
        DeckBoards(kit);
    }

    /// <summary>Builds both sides of the hull, and its flat stern.</summary>
    static void Planks(Kit kit, Paint paint)
    {
        const int redRows = 3, upperRows = 5;
        var inside = new Vector3(0, .6f, 0);
        int start = kit.Soup.Positions.Count;
        for (int row = 0; row < redRows + upperRows; row++)
        {
            Paint plank = row < redRows ? Palette.Red : row % 2 == 0 ? paint : paint.Lighter(.12f);
            foreach (int side in Solids.Sides)
                kit.Surface((u, v) => OnHull(u, side, Height(row, u, v)), Steps, 1, (_, _) => plank, inside, twoSided: true);
            kit.Surface((u, v) => OnHull(0, 2 * u - 1, Height(row, 0, v)), 1, 1, (_, _) => plank, inside, twoSided: true);
        }
        kit.Soup.Smooth(start, 30);

        // The last parameter is the position on the plank, from its lower edge (0) to its upper one (1).
        static float Height(int row, float along, float up) =>
            row < redRows ? float.Lerp(Keel, RedTop, (row + up) / redRows) : float.Lerp(RedTop, Rim(along), (row - redRows + up) / upperRows);
    }

    /// <summary>Builds the rails on the rim of both sides and of the stern.</summary>
    static void Rails(Kit kit)
    {
        int start = kit.Soup.Positions.Count;
        foreach (int side in Solids.Sides)
            for (int i = 0; i < Steps; i++)
                RailSection(kit, side, i / (float)Steps, (i + 1) / (float)Steps);
        kit.Soup.Smooth(start, 40);
        kit.Beam(OnRim(0, -1), OnRim(0, 1), .12f, .1f, Palette.WheatLight);
    }

    /// <summary>Builds the four faces of a rail between two positions along the ship.</summary>
    static void RailSection(Kit kit, int side, float from, float to)
    {
        var inside = (OnRim(from, side) + OnRim(to, side)) / 2;
        ReadOnlySpan<(float Out, float Up)> corners = [(-.06f, -.05f), (.06f, -.05f), (.06f, .05f), (-.06f, .05f)];
        for (int i = 0; i < corners.Length; i++)
        {
            var (a, b) = (corners[i], corners[(i + 1) % corners.Length]);
            kit.Face(inside, Palette.WheatLight, Corner(from, a), Corner(from, b), Corner(to, b), Corner(to, a));
        }

        Vector3 Corner(float along, (float Out, float Up) corner)
        {
            // The direction of the rim follows from two points just behind and ahead.
            var direction = OnRim(MathF.Min(1, along + .01f), side) - OnRim(MathF.Max(0, along - .01f), side);
            var outwards = Vector3.Normalize(new Vector3(direction.Z, 0, -direction.X)) * side;
            return OnRim(along, side) + outwards * corner.Out + new Vector3(0, corner.Up, 0);
        }
    }

    static void DeckBoards(Kit kit)
    {
        for (int i = 0; i < Steps; i++)
        {
            float back = i / (float)Steps, front = (i + 1) / (float)Steps;
            kit.Face(new(0, -9, 0), i % 2 == 0 ? Palette.WoodLight : Palette.Plank, Edge(back, -1), Edge(back, 1), Edge(front, 1), Edge(front, -1));
        }

        // The deck ends just inside the hull.
        static Vector3 Edge(float along, int side) => OnHull(along, side * .98f, Deck);
    }

    /// <summary>Returns a point on the hull.</summary>
    /// <param name="side">-1 and 1 are the two sides. Values in between are inside the hull.</param>
    /// <param name="height">The height, from <see cref="Keel"/> to <see cref="Rim"/>.</param>
    static Vector3 OnHull(float along, float side, float height)
    {
        float up = (height - Keel) / (Rim(along) - Keel);
        // The hull is round: it widens quickly above the keel, and slowly below the rim.
        float x = side * HalfWidth(along) * MathF.Pow(up, .39f);
        // Bow and stern lean outwards, so the ship is longer at the rim than at the keel.
        float z = -1.75f + 3.6f * along + .25f * height * (along - .3f);
        return new(x, height, z);
    }

    static Vector3 OnRim(float along, int side) => OnHull(along, side, Rim(along));

    /// <summary>Returns the height of the hull's rim, which rises towards both ends.</summary>
    static float Rim(float along) => .78f + .62f * MathF.Pow(MathF.Abs(along - .42f) * 1.5f, 2.2f);

    /// <summary>Returns half the width of the ship at its rim.</summary>
    static float HalfWidth(float along)
    {
        // The width follows a sine wave. Its angle is 40° at the stern, 90° in the middle, where the ship is widest, and almost 180° at the pointed bow.
        float angle = MathF.Min(1, .45f + along * .9f) * MathF.PI * .5f + MathF.Max(0, along - .45f) * 2.83f;
        return .78f * MathF.Pow(MathF.Sin(angle), .7f);
    }
}
