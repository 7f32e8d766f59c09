/*
 * Builds four looks of one island in a shared frame, and the movement for one of them. Each public
 * builder opens a scope that enlarges everything by Size, draws Shore at the origin, and then
 * opens a second scope .26 higher, in which the props are placed. Scopes declared with using var
 * last until the builder returns, so Shore must be drawn before the second one opens. SortIsland
 * also creates the named parts "crane" and "load", which Sorting moves by those names.
 */
namespace Corvane.Bake.Models;

/// <summary>Builds the island in the bay, which changes its look for each event.</summary>
static class EventIslands
{
    /// <summary>
    /// Sizes and positions elsewhere in this class are given before this scaling: the shore's
    /// radius of 2.9 along x becomes 3.625.
    /// </summary>
    const float Size = 1.25f;

    /// <summary>Builds the island for the river race, with a tower, a finishing gate and a cup.</summary>
    public static void RaceIsland(this Kit kit)
    {
        using var large = kit.At(0, 0, 0, scale: Size);
        Shore(kit);
        using var ground = kit.At(0, .26f, 0);
        using (kit.At(-1.15f, .3f, -.7f)) Tower(kit);
        using (kit.At(.7f, .32f, -.2f)) Gate(kit);
        using (kit.At(.65f, .34f, 1.05f)) Cup(kit);
        // Three balloons share one knot. Each string ends .3 below the middle of its ball, which
        // is the ball's vertical radius, so it meets the underside: for x = -.2 the string ends at
        // 2.2 and the middle is at 2.5.
        foreach (var (x, z, paint) in (ReadOnlySpan<(float, float, int)>)[(-.2f, -1.3f, 0xE2574C), (.1f, -1.4f, 0xF5C243), (-.45f, -1.15f, 0x4C9BD6)])
        {
            kit.Limb(new(-.1f, .35f, -1.2f), new(x, 2.3f + x * .5f, z), .012f, .012f, Palette.White, 4);
            using (kit.At(x, 2.6f + x * .5f, z)) kit.Ball(.24f, .3f, .24f, paint, 2, smooth: true);
        }
        // All four islands place these planks identically, so the landing stage stays put when the
        // look changes. Change them together.
        using (kit.At(-.5f, -.04f, 2.6f)) kit.Planks(.9f, 1.9f);
        using (kit.At(-1.6f, .36f, .9f)) kit.Bush(.34f);
        using (kit.At(2, .3f, -.8f)) kit.Bush(.3f);
    }

    /// <summary>Builds the island for The Great Sort, with a lighthouse made of a tin and a light bulb, and a crane above the sorting bins.</summary>
    public static void SortIsland(this Kit kit)
    {
        using var large = kit.At(0, 0, 0, scale: Size);
        Shore(kit);
        using var ground = kit.At(0, .26f, 0);
        using (kit.At(-.75f, .28f, -.85f)) TinTower(kit);
        using (kit.At(1.35f, .3f, -.75f, -24)) Boot(kit);
        // The spacing of .78 equals the width of a bin's lid, so the three lids meet edge to edge.
        using (kit.At(.5f, .34f, 1.15f, 8))
            for (int i = 0; i < 3; i++)
                using (kit.At((i - 1) * .78f, 0, 0)) SortingBin(kit, i);
        using (kit.At(-1.55f, .3f, .62f))
        {
            kit.Lathe([(.36f, 0), (.32f, .16f), (0, .18f)], 10, Palette.StoneDark);
            // The part's origin is the foot of the crane's post, so a yaw turns the crane on its
            // base.
            using (kit.Part("crane", 0, .16f, 0)) Crane(kit);
        }
        using (kit.At(-.5f, -.04f, 2.6f)) kit.Planks(.9f, 1.9f);
        using (kit.At(2.05f, .26f, .35f)) kit.Bush(.3f);
        using (kit.At(.35f, .34f, -1.55f)) kit.Bush(.34f);
    }

    /// <summary>The movement of the island's crane, which swings from the bins to the shore and back.</summary>
    public static IReadOnlyList<Movement> Sorting { get; } =
    [
        new("idle", 9, (pose, time) =>
        {
            // As time goes from 0 to 1, this stays 0 until .125, rises to 1 at .375, holds until
            // .625 and is back at 0 from .875. Both ends match, so the movement can repeat without
            // a jump.
            float progress = Math.Clamp(1.5f - MathF.Abs(4 * time - 2), 0, 1);
            // Eases the start and end of each swing: .25 becomes about .16, while 0, .5 and 1 stay
            // the same.
            progress = progress * progress * (3 - 2 * progress);
            pose.Set("crane", yaw: 58 - 50 * progress);
            // The load is lowest, at -.35, at times 0, .5 and 1, where its roll is zero. The
            // eighth power keeps these dips short: at .125, when the crane starts to turn, only
            // about -.02 is left.
            pose.Set("load", roll: 7 * MathF.Sin(time * MathF.Tau * 4), up: -.35f * MathF.Pow(MathF.Abs(MathF.Cos(time * MathF.Tau)), 8));
        }),
    ];

    static void TinTower(Kit kit)
    {
        // A ring is the strip between two neighbouring points of the profile, counted from 0. Ring
        // 3 is the tall wall, and rings 7 and 8 are the inside of the rim and the sunken top.
        // Adding a point shifts these numbers.
        kit.Lathe([(.74f, 0), (.8f, .05f), (.8f, .14f), (.74f, .2f), (.74f, 1.62f), (.8f, 1.68f), (.8f, 1.78f), (.7f, 1.78f), (.7f, 1.7f), (0, 1.7f)], 18,
            ring => ring == 3 ? 0xF5B92E : ring > 6 ? 0xC3CED8 : 0xDCE4EB, 30);
        // The bands are .015 wider than the wall, so that they lie on top of it. Keep the same 18
        // sides, or the flat facets may cut into the wall.
        kit.Lathe([(.755f, .42f), (.755f, .56f)], 18, Palette.Leaf, 30);
        kit.Lathe([(.755f, 1.3f), (.755f, 1.44f)], 18, Palette.Leaf, 30);
        // The picture on the tin faces the player.
        using (kit.At(.3f, .93f, .69f, 24))
        {
            // The picture's middle is about .75 from the tin's axis, just outside the wall's .74,
            // and the turn of 24 degrees matches its direction from the axis, so the flattened
            // ball lies against the tin.
            kit.Ball(.27f, .25f, .06f, Palette.Red, 2, smooth: true);
            using (kit.At(0, .25f, 0)) kit.Ball(.11f, .05f, .05f, Palette.LeafDark, 1, smooth: true);
        }
        // The bulb stands on the sunken top at 1.7, so the rim at 1.78 surrounds its foot.
        using var _ = kit.At(0, 1.7f, 0);
        kit.Lathe([(.34f, 0), (.34f, .1f), (.27f, .13f), (.3f, .2f), (.26f, .26f), (.3f, .33f), (.26f, .4f)], 12,
            ring => ring % 2 == 0 ? 0x5F9CB5 : 0x8CC3D6, 30);
        kit.Lathe([(.25f, .4f), (.32f, .6f), (.56f, .95f), (.6f, 1.2f), (.5f, 1.46f), (.28f, 1.63f), (0, 1.7f)], 16,
            ring => ring < 2 ? 0xFFD95A : 0xFFE98C, 50);
    }

    /// <summary>Builds a giant boot with flowers growing in it.</summary>
    static void Boot(Kit kit)
    {
        Paint leather = 0xA5673C, sole = 0x5E4032;
        using (kit.At(0, .02f, .3f)) kit.Ball(.42f, .12f, .74f, sole, 2, smooth: true);
        using (kit.At(0, .26f, .42f)) kit.Ball(.38f, .32f, .56f, leather, 3, smooth: true);
        // The profile goes up the outside, over the cuff (rings 3 and 4) and down inside to a disc
        // of soil (ring 6) at 1.06, just below the flowers.
        kit.Lathe([(.4f, .04f), (.37f, .5f), (.38f, .95f), (.44f, 1.12f), (.44f, 1.2f), (.34f, 1.2f), (.34f, 1.06f), (0, 1.06f)], 12,
            ring => ring is 3 or 4 ? 0xF0C89A : ring > 5 ? Palette.Soil : leather, 40);
        for (int i = 0; i < 3; i++)
            kit.Limb(new(-.2f, .52f + i * .2f, .34f), new(.2f, .58f + i * .2f, .34f), .045f, .045f, Palette.Red, 6);
        using (kit.At(0, 1.1f, 0)) kit.Flowers(7, .26f);
    }

    /// <summary>Builds a sorting bin.</summary>
    /// <param name="number">0 for kitchen waste, 1 for paper, 2 for glass.</param>
    static void SortingBin(Kit kit, int number)
    {
        // Any number except 0 and 1 gives the glass bin, both here and in the contents below.
        Paint paint = number switch { 0 => Palette.Leaf, 1 => Palette.Blue, _ => Palette.Wheat };
        kit.Box(.68f, .62f, .6f, paint, .05f, -.1f);
        using (kit.At(0, .6f, 0)) kit.Box(.78f, .1f, .7f, paint.Lighter(.25f), .03f);
        using (kit.At(0, .7f, 0))
            if (number == 0)
                for (int i = 0; i < 4; i++)
                {
                    // The four strips are a quarter turn apart and start from one shared point at
                    // the top.
                    var (sin, cos) = MathF.SinCos(i * MathF.PI / 2 + .5f);
                    kit.Tube([(new(0, .36f, 0), .07f), (new(cos * .16f, .3f, sin * .16f), .08f), (new(cos * .28f, .08f, sin * .28f), .03f)],
                        (Paint)0xFFD83D, facets: 8);
                }
            else if (number == 1)
                for (int i = 0; i < 3; i++)
                    using (kit.At(-.16f + i * .15f, -.05f, 0, 8 * i, 0, 12 - i * 11)) kit.Box(.09f, .42f, .46f, i == 1 ? 0xE4DCCB : Palette.White, .01f);
            else
                for (int i = 0; i < 3; i++)
                    using (kit.At(-.18f + i * .18f, .02f, i % 2 * .12f - .04f, 0, 0, 14 - i * 14))
                        kit.Lathe([(.09f, -.05f), (.09f, .18f), (.04f, .28f), (.04f, .4f), (0, .4f)], 8, i == 1 ? 0x7FCBE0 : 0x7CC79A, 40);
    }

    static void Crane(Kit kit)
    {
        kit.Beam(new(0, 0, 0), new(0, 1.9f, 0), .2f, .2f, Palette.Red);
        kit.Beam(new(0, 1.7f, -.55f), new(0, 2.3f, 1.5f), .16f, .16f, Palette.Red);
        kit.Beam(new(0, 1.15f, .05f), new(0, 1.98f, .7f), .1f, .1f, Palette.Wheat);
        using (kit.At(0, 1.46f, -.55f)) kit.Box(.36f, .3f, .34f, Palette.Iron, .05f);
        // The origin lies on the sloping jib near its tip, so a roll swings the rope from where it
        // hangs. The part is created within the scope of "crane", so its position is relative to
        // the crane.
        using var load = kit.Part("load", 0, 2.26f, 1.4f);
        kit.Beam(new(0, 0, 0), new(0, -.85f, 0), .05f, .05f, Palette.Ink);
        using (kit.At(0, -1.32f, 0)) kit.Crate(.48f);
    }

    /// <summary>Builds the island as it looks between two events, with only plants and a landing stage.</summary>
    public static void QuietIsland(this Kit kit)
    {
        using var large = kit.At(0, 0, 0, scale: Size);
        Shore(kit);
        using var ground = kit.At(0, .26f, 0);
        using (kit.At(-.9f, .3f, -.6f)) kit.FruitTree(fruit: null);
        using (kit.At(1.2f, .3f, -.7f)) kit.BushGroup();
        using (kit.At(.5f, .34f, .6f)) kit.Flowers(11, .9f);
        using (kit.At(-.5f, -.04f, 2.6f)) kit.Planks(.9f, 1.9f);
    }

    /// <summary>Builds the island as it looks before an event, with something large hidden under a cloth.</summary>
    public static void CoveredIsland(this Kit kit)
    {
        using var large = kit.At(0, 0, 0, scale: Size);
        Shore(kit);
        using var ground = kit.At(0, .26f, 0);
        using (kit.At(.1f, .3f, -.1f))
        {
            // Stripes follow the angle around the cloth, each 1 / 2.2 radians wide, or about 26
            // degrees. Adding 20 keeps the value positive (13.1 to 26.9), because the cast rounds
            // towards zero and would otherwise make the stripe at angle 0 twice as wide.
            kit.Ball(1.25f, 1.35f, 1, (at, _) => (int)(MathF.Atan2(at.X, at.Z) * 2.2f + 20) % 2 == 0 ? 0x4C9BD6 : Palette.White, 4, .06f);
            // This second bulge reaches about 1.7, above the first one's 1.35, which makes the
            // hidden shape uneven.
            using (kit.At(.35f, .75f, .1f)) kit.Ball(.7f, .95f, .6f, 0x4C9BD6, 4, .06f);
            for (int i = 0; i < 10; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / 10);
                // The stones lie on an ellipse slightly larger than the cloth's 1.25 by 1, so they
                // surround its hem.
                using (kit.At(sin * 1.32f, 0, cos * 1.08f)) kit.Ball(.14f, .12f, .14f, Palette.Stone, 1);
            }
        }
        using (kit.At(-1.55f, .3f, .8f)) kit.Crate(.55f);
        using (kit.At(-1.1f, .3f, 1.2f, 30)) kit.Crate(.45f);
        using (kit.At(-.5f, -.04f, 2.6f)) kit.Planks(.9f, 1.9f);
    }

    /// <summary>
    /// Props are placed to suit this dome. Below the middle of the tower it is about .58 high, and
    /// the tower's foot is at .26 + .3 = .56, slightly sunk in. New radii would leave props buried
    /// or floating.
    /// </summary>
    static void Shore(Kit kit) => kit.Ball(2.9f, .66f, 2.5f, (at, _) => at.Y > .47f ? Palette.LeafLight : 0xF3DDA2, 3, .08f);

    static void Tower(Kit kit)
    {
        // Rings 0 to 3 are the striped wall, 4 to 6 the gallery, 7 the lamp room, and the rest the
        // roof.
        kit.Lathe([
            (.62f, 0), (.56f, .5f), (.52f, 1), (.48f, 1.5f), (.46f, 1.9f),
            (.7f, 2), (.7f, 2.1f), (.56f, 2.1f), (.56f, 2.55f), (.78f, 2.6f), (0, 3.1f)
        ], 12, ring => ring switch { 0 or 2 => Palette.Red, 1 or 3 => Palette.White, 4 or 5 or 6 => Palette.WoodLight, 7 => 0xBDE7F5, _ => Palette.Red });
        using (kit.At(0, 3, 0)) kit.WindSock();
    }

    static void Gate(Kit kit)
    {
        // Six pieces of .36 make each post 2.16 high, so the balls at 2.22 with a radius of .17
        // overlap the tops.
        foreach (int side in Solids.Sides)
            for (int ring = 0; ring < 6; ring++)
                kit.Limb(new(side * 1.15f, ring * .36f, 0), new(side * 1.15f, (ring + 1) * .36f, 0), .1f, .1f, ring % 2 == 0 ? Palette.Red : Palette.White, 8);
        foreach (int side in Solids.Sides)
            using (kit.At(side * 1.15f, 2.22f, 0)) kit.Ball(.17f, .17f, .17f, 0xF5C243, 2, smooth: true);
        // Eleven columns of .2 reach from -1.1 to 1.1, and the posts' inner sides are at 1.05, so
        // the banner ends inside the posts.
        for (int row = 0; row < 3; row++)
            for (int column = 0; column < 11; column++)
                using (kit.At((column - 5) * .2f, 1.5f + row * .2f, 0)) kit.Box(.2f, .2f, .08f, (row + column) % 2 == 0 ? Palette.Ink : Palette.White, 0);
    }

    static void Cup(Kit kit)
    {
        kit.Lathe([(.5f, 0), (.5f, .16f), (.4f, .18f), (.4f, .34f), (0, .34f)], 10, Palette.Stone);
        using var _ = kit.At(0, .34f, 0);
        // The profile turns back at the lip and runs down to (0, .5), which makes the cup hollow.
        kit.Lathe([(.24f, 0), (.22f, .07f), (.07f, .14f), (.07f, .3f), (.22f, .42f), (.34f, .66f), (.36f, .86f), (.3f, .86f), (.2f, .6f), (0, .5f)], 12,
            (Paint)0xFFC83A);
        foreach (int side in Solids.Sides)
        {
            // Three limbs share their end points to form a bent handle. Its first and last points
            // lie just within the cup's wall, so no gap shows.
            kit.Limb(new(side * .32f, .76f, 0), new(side * .52f, .7f, 0), .04f, .04f, 0xE9A92A, 6);
            kit.Limb(new(side * .52f, .7f, 0), new(side * .44f, .5f, 0), .04f, .04f, 0xE9A92A, 6);
            kit.Limb(new(side * .44f, .5f, 0), new(side * .22f, .44f, 0), .04f, .04f, 0xE9A92A, 6);
        }
    }
}
