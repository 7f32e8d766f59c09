namespace Corvane.Bake.Models;

/// <summary>Builds lots, building sites, signs, roads and fences.</summary>
static class Groundwork
{
    /// <summary>The ends and bends of roads: where the road continues, as a name from the game's <c>DirectionType</c>, and which corners are round.</summary>
    public static readonly (string Neighbours, Vector2[] Corners)[] RoadEnds =
    [
        ("R", [new(-1, -1), new(1, -1), new(1, 1), new(-1, 1)]),
        ("Up", [new(1, 1), new(-1, 1)]), ("Right", [new(1, -1), new(1, 1)]), ("Down", [new(-1, -1), new(1, -1)]), ("Left", [new(-1, 1), new(-1, -1)]),
        ("L_Up", [new(1, 1)]), ("L_Right", [new(1, -1)]), ("L_Down", [new(-1, -1)]), ("L_Left", [new(-1, 1)]),
    ];

    public static void SignPost(this Kit kit)
    {
        foreach (int side in Solids.Sides)
            using (kit.At(side * .5f, 0, 0)) kit.Box(.14f, 1.25f, .14f, Palette.Wood, .03f);
        using (kit.At(0, .6f, .07f)) kit.Box(1.5f, .75f, .1f, Palette.WoodLight, .04f);
        foreach (var (y, width) in (ReadOnlySpan<(float, float)>)[(.76f, .9f), (1.02f, .6f)])
            using (kit.At(0, y, .12f)) kit.Box(width, .11f, .03f, Palette.WoodDark, .01f);
    }

    /// <summary>Builds an empty lot: sand, posts and a red ribbon.</summary>
    /// <param name="cells">The width of the lot, in cells.</param>
    /// <param name="isOverWater">Whether the lot has planks instead of sand.</param>
    public static void Lot(this Kit kit, int cells, bool isOverWater = false)
    {
        float half = cells * ModelBaker.UnitsPerCell / 2 - .35f;
        float width = half * 2 + .2f;
        if (isOverWater)
            kit.Planks(width, width);
        else
            kit.Box(width, .05f, width, 0xD2B986, .02f);
        foreach (int x in Solids.Sides)
        {
            foreach (int z in Solids.Sides)
                using (kit.At(x * half, 0, z * half)) kit.Box(.15f, .62f, .15f, Palette.WoodLight, .03f);
            kit.Beam(new(x * half, .5f, -half), new(x * half, .5f, half), .04f, .05f, Palette.Red);
            kit.Beam(new(-half, .5f, x * half), new(half, .5f, x * half), .04f, .05f, Palette.Red);
        }
        if (cells >= 2) kit.SignPost();
    }

    /// <summary>Builds scaffolding around unfinished walls.</summary>
    /// <param name="cells">The width of the site, in cells.</param>
    /// <param name="rows">The number of rows of bricks in the walls. 0 builds only the scaffolding, so that a finished building fits into it.</param>
    public static void BuildingSite(this Kit kit, int cells, int rows = 3)
    {
        float half = cells * ModelBaker.UnitsPerCell / 2 - .5f;
        kit.Box(half * 2 + .5f, .06f, half * 2 + .5f, 0xD2B986, .02f);
        if (rows > 0)
            using (kit.At(0, .05f, 0)) kit.StoneBase(half * 1.6f, half * 1.5f, .3f);
        for (int row = 0; row < rows; row++)
            using (kit.At(-half * .1f * row, .35f + row * .28f, 0))
                kit.Box(half * (1.5f - row * .25f), .27f, half * 1.36f, row % 2 == 0 ? 0xD98A5C : Palette.Brick, .03f);
        for (int i = 0; i <= 3; i++)
        {
            float x = (i / 3f * 2 - 1) * half;
            kit.Limb(new(x, 0, half), new(x, 2.5f, half), .06f, .06f, Palette.WoodLight, 6);
            kit.Limb(new(half, 0, -x), new(half, 2.5f, -x), .06f, .06f, Palette.WoodLight, 6);
        }
        foreach (float y in (ReadOnlySpan<float>)[.95f, 1.95f])
        {
            using (kit.At(0, y, half * .93f)) kit.Box(half * 2.1f, .08f, .42f, Palette.WoodLight, .015f);
            using (kit.At(half * .93f, y, 0)) kit.Box(.42f, .08f, half * 2.1f, Palette.WoodLight, .015f);
        }
        kit.Beam(new(-half, .1f, half + .05f), new(-half / 3, 2.4f, half + .05f), .06f, .06f, Palette.Wood);
        using (kit.At(-half * .7f, .05f, half * .35f)) kit.Sack(.3f);
        using (kit.At(-half * .5f, 1.03f, half * .95f)) kit.Crate(.34f, Palette.Brick);
    }

    /// <summary>Builds one cell of a farm road, which fits its neighbours without a gap.</summary>
    /// <param name="level">The level of the road: 1 is trodden earth, 2 gravel, 3 bricks, 4 flagstones.</param>
    /// <param name="roundCorners">The directions of the round corners, in the coordinates of the farm.</param>
    public static void Road(this Kit kit, int level, params ReadOnlySpan<Vector2> roundCorners)
    {
        const float half = ModelBaker.UnitsPerCell / 2, height = .055f;
        var outline = RoadOutline(half, roundCorners);
        void Lay(ReadOnlySpan<Vector2> shape, float above, Paint paint)
        {
            var part = Outlines.Clip(shape, outline);
            if (part.Length > 2)
                kit.Flat(part, height + above, paint);
        }
        ReadOnlySpan<int> grounds = [0xD8BE8E, 0xD9CDB4, 0xB9694A, 0xB3A99B];
        Paint ground = grounds[level - 1];
        kit.Flat(outline, height, ground);
        if (level >= 3)
        {
            int rows = level == 3 ? 6 : 3, columns = level == 3 ? 3 : 2;
            float depth = half * 2 / rows, width = half * 2 / columns;
            for (int row = 0; row < rows; row++)
            {
                // The joints of every second row are shifted, except at the edges of the cell, so that neighbours fit.
                float Joint(int column) => -half + column * width + (column > 0 && column < columns ? row % 2 * width * .18f : 0);
                float back = -half + row * depth;
                for (int column = 0; column < columns; column++)
                {
                    var stone = (level == 3 ? (Paint)0xD98A64 : Palette.Stone) * kit.Random(.93f, 1.06f);
                    var (left, right) = (Joint(column) + .03f, Joint(column + 1) - .03f);
                    Lay([new(left, back + .03f), new(right, back + .03f), new(right, back + depth - .03f), new(left, back + depth - .03f)], .012f, stone);
                }
            }
            return;
        }
        for (int i = 0; i < (level == 1 ? 5 : 12); i++)
        {
            Vector2 at = new(kit.Random(-half + .12f, half - .12f), kit.Random(-half + .12f, half - .12f));
            float size = kit.Random(.05f, .1f);
            Lay([.. Outlines.Circle(size, 5).Select(point => point + at)], .008f, ground * kit.Random(.86f, 1.1f));
        }
    }

    static Vector2[] RoadOutline(float half, ReadOnlySpan<Vector2> roundCorners)
    {
        const float radius = .65f;
        const int steps = 6;
        var outline = new List<Vector2>();
        foreach (var corner in (ReadOnlySpan<Vector2>)[new(1, 1), new(-1, 1), new(-1, -1), new(1, -1)])
            if (roundCorners.Contains(corner))
            {
                float start = MathF.Atan2(corner.Y, corner.X) - MathF.PI / 4;
                for (int i = 0; i <= steps; i++)
                {
                    var (sin, cos) = MathF.SinCos(start + MathF.PI / 2 * i / steps);
                    outline.Add(corner * (half - radius) + new Vector2(cos, sin) * radius);
                }
            }
            else
                outline.Add(corner * half);
        return [.. outline];
    }

    public static void FencePost(this Kit kit)
    {
        kit.Box(.2f, .78f, .2f, Palette.WoodLight, .04f);
        using (kit.At(0, .78f, 0)) kit.Lathe([(.13f, 0), (0, .08f)], 4, Palette.Wood);
    }

    /// <summary>Builds the rails between two fence posts, which are one cell apart along x.</summary>
    public static void FenceRail(this Kit kit)
    {
        foreach (float y in (ReadOnlySpan<float>)[.3f, .56f]) kit.Beam(new(0, y, 0), new(ModelBaker.UnitsPerCell, y, 0), .07f, .11f, Palette.WoodLight);
    }
}
