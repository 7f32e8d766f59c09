namespace Corvane.Bake.Models;

/// <summary>Builds the clouds that hide the undiscovered land of an expedition.</summary>
/// <remarks>A cloud consists of overlapping balls, called puffs. The ground is at y = 0. A farm cell is 1.65 units wide.</remarks>
static class ExpeditionClouds
{
    /// <summary>Builds a cloud for the expedition land in the gallery. The game itself uses <see cref="CloudBank"/>.</summary>
    public static void CloudCover(this Kit kit, int puffs)
    {
        for (int i = 0; i < puffs; i++)
        {
            // The largest puff is in the middle, and the others are around it.
            bool isMiddle = i == 0;
            float angle = i * 2.4f + kit.Random(0, .6f);
            float distance = isMiddle ? 0 : .7f + .06f * puffs;
            float radius = isMiddle ? 1.15f : kit.Random(.55f, .85f);
            using (kit.At(distance * MathF.Cos(angle), radius * .6f, distance * MathF.Sin(angle)))
                kit.Ball(radius, radius * .82f, radius, WhiteAbove, 2, .03f, smooth: true);
        }

        static Paint WhiteAbove(Vector3 at, Vector3 facing) => ((Paint)0xA8C0EA).Mix(0xFFFFFF, Math.Clamp(facing.Y * .8f + .62f, 0, 1));
    }

    /// <summary>Builds a cloud that covers a square and extends a little beyond it.</summary>
    /// <remarks>The model's colours contain only its brightness, from which the game's shader calculates the visible colours.</remarks>
    /// <param name="size">The length of the square's sides in cells of the expedition map, from 1 to 5. They are half as wide as farm cells.</param>
    public static void CloudBank(this Kit kit, int size)
    {
        float side = size * .5f * ModelBaker.UnitsPerCell, radius = .32f * side + .6f;
        var puffs = AddPuffs(kit, size, side, radius);
        PaintByHeight(kit.Soup, 1.4f * radius);
        HideUnseen(kit.Soup, puffs);
    }

    /// <summary>Adds a large puff in the middle, a ring of puffs along the edges of the square, and smaller ones on top of these.</summary>
    /// <param name="size">The size of the cloud, as for <see cref="CloudBank"/>. Larger clouds have more puffs.</param>
    /// <param name="side">The length of the square's sides, in units.</param>
    /// <param name="largest">The radius of the puff in the middle.</param>
    static List<Puff> AddPuffs(Kit kit, int size, float side, float largest)
    {
        int outer = size switch { 1 => 3, < 4 => 4, _ => 7 }, upper = size switch { < 3 => 1, 3 => 3, _ => 4 };
        var puffs = new List<Puff>();
        float firstAngle = kit.Random(0, MathF.Tau);
        Add(largest, 0, 0, .45f * largest, detail: size == 1 ? 2 : 3);
        for (int i = 0; i < outer; i++)
        {
            float radius = largest * kit.Random(.5f, .72f);
            float angle = firstAngle + (i + kit.Random(-.2f, .2f)) * MathF.Tau / outer;
            float height = radius * kit.Random(.15f, .5f);
            Add(radius, angle, .475f * side * DistanceToEdge(angle), height);
        }
        for (int i = 0; i < upper; i++)
        {
            float radius = largest * kit.Random(.42f, .62f);
            float angle = firstAngle + (i + .5f + kit.Random(-.2f, .2f)) * MathF.Tau / upper;
            float height = largest * kit.Random(.7f, .95f);
            Add(radius, angle, .68f * largest, height);
        }
        return puffs;

        // Adds a puff at an angle and a distance from the middle.
        void Add(float radius, float angle, float distance, float height, int detail = 2)
        {
            var (sin, cos) = MathF.SinCos(angle);
            var puff = new Puff(new(cos * distance, height, sin * distance), radius);
            puffs.Add(puff);
            using (kit.At(puff.Middle.X, puff.Middle.Y, puff.Middle.Z))
                kit.Ball(radius, radius * Puff.Flatness, radius, 0xFFFFFF, detail, .02f, smooth: true);
        }
    }

    /// <summary>Returns the distance from the middle of a square to its edge in a certain direction. The corners are slightly rounded.</summary>
    /// <param name="angle">The direction, in radians.</param>
    /// <returns>The distance as a multiple of half a side, from 1 to 1.3.</returns>
    static float DistanceToEdge(float angle)
    {
        var (sin, cos) = MathF.SinCos(angle);
        return MathF.Min(1.3f, 1 / MathF.Max(MathF.Abs(sin), MathF.Abs(cos)));
    }

    /// <summary>Stores the brightness as the colour: 0 near the ground, 1 at the top.</summary>
    static void PaintByHeight(Soup soup, float top)
    {
        for (int i = 0; i < soup.Positions.Count; i++)
        {
            float height = Math.Clamp((soup.Positions[i].Y + .2f) / top, 0, 1);
            soup.Paints[i] = new(height, height, height);
        }
    }

    /// <summary>Removes all triangles that can't be seen, because hundreds of clouds are visible at once. The camera is always above them.</summary>
    static void HideUnseen(Soup soup, List<Puff> puffs)
    {
        // Triangles below this height are hidden by the ground.
        const float buried = -.6f;
        for (int triangle = 0; triangle < soup.Count; triangle++)
        {
            int corner = 3 * triangle;
            bool facesDown = soup.Normals[corner].Y < -.6f;
            if (facesDown || soup.Positions[corner].Y < buried || puffs.Exists(puff => puff.Hides(soup, corner)))
                soup.Parts[triangle] = Soup.Unseen;
        }
    }

    /// <summary>One of the balls of a cloud.</summary>
    readonly record struct Puff(Vector3 Middle, float Radius)
    {
        /// <summary>The height of a puff as a share of its width.</summary>
        public const float Flatness = .88f;

        /// <summary>Whether a triangle is completely inside the puff.</summary>
        /// <param name="corner">The index of the triangle's first corner.</param>
        public bool Hides(Soup soup, int corner) =>
            IsInside(soup.Positions[corner]) && IsInside(soup.Positions[corner + 1]) && IsInside(soup.Positions[corner + 2]);

        /// <summary>Whether a point is inside the puff. Its flat facets make it slightly smaller than a round ball, hence the factor of 0.9.</summary>
        bool IsInside(Vector3 point) => ((point - Middle) / new Vector3(1, Flatness, 1)).Length() < .9f * Radius;
    }
}
