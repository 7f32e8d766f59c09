namespace Corvane.Bake.Models;

/// <summary>The look of a shop, a café or a workshop.</summary>
/// <param name="Roof">The colour of the roof.</param>
/// <param name="Awning">The colour of the awning and the door.</param>
/// <param name="Emblem">Builds the emblem on the sign, about one unit wide.</param>
sealed record ShopLook(Paint Roof, Paint Awning, Action<Kit> Emblem)
{
    public Paint Walls { get; init; } = 0xF9D7A0;

    /// <summary>Builds one of five identical objects in the window. Null leaves the window empty.</summary>
    public Action<Kit>? Goods { get; init; }
    public Action<Kit>? Wares { get; init; }

    /// <summary>Builds a large machine at the back corner, such as a tank. Null for a chimney instead.</summary>
    public Action<Kit>? Machine { get; init; }

    /// <summary>The level of the building. Level 2 adds an upper room, level 3 a terrace with tables.</summary>
    public int Level { get; init; } = 1;

    public bool HasGable { get; init; }

    /// <summary>Whether the building is a café in the town. Otherwise it is a workshop on the farm, with a wheel, and with smoke only while it works.</summary>
    public bool IsCafe { get; init; }
}

/// <summary>Builds shops, workshops and cafés. They have a wide window under a striped awning, and a sign that shows what they make.</summary>
static class Shops
{
    public static void Shop(this Kit kit, ShopLook look)
    {
        using (kit.At(0, -.02f, 1.75f)) kit.Box(4.4f, .07f, 1.3f, Palette.Stone, .03f);
        using var _ = kit.At(0, 0, -.4f);
        kit.StoneBase(3.9f, 2.9f, .3f);
        using (kit.At(0, .26f, 0)) kit.Box(3.7f, 1.9f, 2.7f, look.Walls, .05f);
        Bricks(kit, look.Walls * .93f);
        using (kit.At(0, 2.12f, 0)) kit.Box(4.1f, .2f, 3.1f, Palette.White, .05f);
        Roof(kit, look);
        Front(kit, look);

        using (kit.At(0, 2.42f, 1.56f)) Sign(kit, look.Emblem);
        using (kit.At(1.87f, .75f, -.1f, 90)) kit.Window(.62f, .7f, Palette.White, flowers: true);
        if (!look.IsCafe) FlyWheel(kit, look.Awning);
        // The game hides this part while the building is under construction. In the town, the part has another name than on the farm.
        using (kit.Part(look.IsCafe ? "disableOnConstruct" : "parts", 0, 0, 0))
        {
            using (kit.At(-1.75f, 0, 2.25f)) kit.PottedBush(.34f);
            using (kit.At(1.95f, 0, 2.2f)) look.Wares?.Invoke(kit);
            if (look.Level >= 3) Terrace(kit, look);
        }
    }

    /// <summary>Builds a wheel on the wall, which turns while the workshop produces something.</summary>
    static void FlyWheel(Kit kit, Paint paint)
    {
        using var _ = kit.At(1.86f, 1.32f, .86f, 90);
        kit.Limb(default, new(0, 0, .2f), .07f, .07f, Palette.Iron, 6);
        using var wheel = kit.Part("wheel", 0, 0, .13f);
        kit.SpokedWheel(.4f, paint, Palette.White);
    }

    static void Bricks(Kit kit, Paint paint)
    {
        for (int i = 0; i < 9; i++)
        {
            using (kit.At(kit.Random(-1.7f, 1.7f), kit.Random(1.7f, 2), 1.35f)) kit.Box(.26f, .1f, .04f, paint, .015f);
            using (kit.At(1.85f, kit.Random(.4f, 2), kit.Random(-1.2f, 1.2f), 90)) kit.Box(.26f, .1f, .04f, paint, .015f);
        }
    }

    static void Roof(Kit kit, ShopLook look)
    {
        float top = 2.3f;
        if (look.Level >= 2)
        {
            // The roof is on top of a smaller upper room.
            using (kit.At(0, top, -.2f))
            {
                kit.Box(3.3f, 1.35f, 2.2f, look.Walls.Lighter(.2f), .05f);
                foreach (float x in (ReadOnlySpan<float>)[-1.15f, 1.15f])
                    using (kit.At(x, .45f, 1.1f)) kit.Window(.5f, .58f, Palette.White, look.Awning, flowers: true);
                using (kit.At(1.65f, .45f, 0, 90)) kit.Window(.5f, .58f, Palette.White);
                using (kit.At(0, 1.3f, 0)) kit.Box(3.7f, .18f, 2.6f, Palette.White, .05f);
            }
            top += 1.45f;
        }
        if (look.HasGable)
            using (kit.At(0, top, 0, 90))
            {
                kit.GableWalls(1.75f, 2.7f, 1.1f, look.Walls);
                kit.Gable(1.75f, 1.35f, 4.2f, look.Roof, 6, 8, .12f, Palette.White, .04f);
            }
        else
            using (kit.At(0, top, look.Level >= 2 ? -.2f : 0)) kit.Hip(look.Level >= 2 ? 3.6f : 4, look.Level >= 2 ? 2.5f : 3, 1.2f, look.Roof);

        if (look.Machine is { } machine)
            using (kit.At(1.3f, 0, -1.5f))
            {
                machine(kit);
                using (kit.At(0, 3.85f, 0)) kit.Smoke();
            }
        else
            using (kit.At(1.2f, top + .1f, -.7f))
            {
                kit.Chimney(1.5f, Palette.Brick);
                using var mouth = kit.At(0, 1.95f, 0);
                if (look.IsCafe)
                    kit.ChimneyMouth();
                else
                    kit.Smoke();
            }
    }

    static void Front(Kit kit, ShopLook look)
    {
        using (kit.At(-.62f, .62f, 1.33f))
        {
            kit.Window(1.7f, .86f, Palette.White);
            if (look.Goods is { } goods)
                for (int i = 0; i < 5; i++)
                    using (kit.At(-.64f + i * .32f, .09f, .16f)) goods(kit);
            if (!look.IsCafe)
                using (kit.Part("light", 0, .5f, .084f))
                using (kit.At(0, -.42f, 0)) kit.Box(1.7f, .86f, .008f, 0xFFDF86, 0);
        }
        using (kit.At(1.15f, .26f, 1.33f)) kit.Door(.74f, 1.25f, look.Awning, Palette.White, opens: true);
        using (kit.At(0, 2.05f, 1.36f)) kit.Awning(3.6f, look.Awning);
    }

    public static void Sign(this Kit kit, Action<Kit> emblem)
    {
        kit.Box(1.5f, .82f, .14f, Palette.WoodDark, .06f);
        using (kit.At(0, .07f, .05f)) kit.Box(1.34f, .68f, .1f, Palette.Cream);
        using (kit.At(0, .41f, .16f)) emblem(kit);
    }

    static void Terrace(Kit kit, ShopLook look)
    {
        foreach (float x in (ReadOnlySpan<float>)[-1.5f, .35f])
            using (kit.At(x, 0, 2.15f)) kit.CafeTable(look.Awning);
    }

    /// <summary>Builds a round table with a parasol.</summary>
    public static void CafeTable(this Kit kit, Paint paint)
    {
        kit.Limb(new(0, .05f, 0), new(0, 1.5f, 0), .04f, .04f, Palette.White, 6);
        using (kit.At(0, .5f, 0)) kit.Lathe([(0, 0), (.4f, 0), (.4f, .07f), (0, .07f)], 12, Palette.WoodLight);
        using (kit.At(0, 1.25f, 0))
            for (int i = 0; i < 8; i++)
            {
                var (a, b) = (MathF.SinCos(i * MathF.Tau / 8), MathF.SinCos((i + 1) * MathF.Tau / 8));
                Paint stripe = i % 2 == 0 ? paint : Palette.White;
                Vector3 left = new(a.Cos * .72f, 0, a.Sin * .72f), right = new(b.Cos * .72f, 0, b.Sin * .72f);
                kit.Face(new(0, -9, 0), stripe, new(0, .34f, 0), left, right);
                kit.Face(new(0, 9, 0), stripe * .75f, new(0, .3f, 0), left, right);
            }
        foreach (int side in Solids.Sides)
            using (kit.At(side * .55f, 0, .1f)) kit.Box(.26f, .32f, .26f, paint, .04f);
    }
}
