namespace Corvane.Bake.Models;

/// <summary>Every model of the game. To add one, name it here and build it from the families.</summary>
static class ModelCatalog
{
    public static IReadOnlyList<ModelSource> All { get; } = [.. Factories, .. FarmHouses, .. Nature];

    static IEnumerable<ModelSource> Factories =>
    [
        new("bakery", kit => kit.Shop(new(Palette.Plum, Palette.Red, Emblems.Loaf)
        {
            Goods = loaf => { using (loaf.At(0, .09f, 0)) loaf.Ball(.14f, .1f, .09f, 0xDC9A2C, 1, smooth: true); },
            Wares = Baguettes,
        })),
        new("milkFactory", kit => kit.Shop(new(0x3B93C9, Palette.Denim, Emblems.MilkCan)
        {
            Walls = 0xF7EBD6, Goods = Small(Emblems.MilkCan), Wares = can => can.MilkCans(), Machine = tank => tank.Tank(0xDCE8F1, Palette.Denim),
        })),
        new("sugarFactory", kit => kit.Shop(new(0xE97C9B, Palette.Rose, Emblems.SugarCubes)
        {
            Walls = 0xFBE6DC, Goods = Small(Emblems.SugarCubes), Wares = sack => sack.Sack(.42f, Palette.White), Machine = tank => tank.Tank(Palette.White, Palette.Rose),
        })),
        new("beverageFactory", kit => kit.Shop(new(0x5FA845, 0xF0913A, Emblems.Bottle)
        {
            Walls = 0xF6E3B4, Goods = Small(Emblems.Bottle), Wares = barrel => barrel.Barrel(.34f), HasGable = true,
        })),
        new("snackFactory", kit => kit.Shop(new(0xE8943A, Palette.Red, Emblems.Popcorn) { Goods = Small(Emblems.Popcorn), Wares = crate => crate.Crate(.6f) })),
        new("jamKitchen", kit => kit.Shop(new(Palette.BarnRed, 0x6DB541, Emblems.Jar)
        {
            Walls = 0xFBEBCB, Goods = Small(Emblems.Jar), Wares = FruitCrate, HasGable = true,
        })),
        new("loomHouse", kit => kit.Shop(new(0x7F6FC9, 0x6A5AB5, Emblems.Yarn) { Walls = 0xF0E2EC, Goods = Small(Emblems.Yarn), Wares = ClothRolls })),
        new("cookhouse", kit => kit.Shop(new(0x2F8C86, Palette.Teal, Emblems.Pot) { Goods = Small(Emblems.Pot), Wares = FruitCrate, HasGable = true })),
        new("lanternWorkshop", kit => kit.Shop(new(0xE0B02E, Palette.Red, Emblems.PaperLantern) { Walls = 0xF6D9A4, Goods = Small(Emblems.PaperLantern), Wares = crate => crate.Crate(.6f) })),
    ];

    static IEnumerable<ModelSource> FarmHouses =>
    [
        new("farmBarn", kit => kit.Barn(Palette.BarnRed, Palette.Slate)),
        new("cowshed", kit => kit.Pen(0xC9603E, Palette.Slate, Palette.Sand, hay => hay.HayBale(.95f))),
        new("chickenCoop", kit => kit.Pen(0xD98A4A, Palette.Honey, 0xD2B277, corn => FarmBuildings.Trough(corn, Palette.Wheat))),
        new("pigFarm", kit => kit.Pen(0xB9604A, Palette.Rose, 0xB58A5C, FarmBuildings.MudPool)),
        new("lamaFarm", kit => kit.Pen(0x6FA8A0, 0x4FA58E, 0xA9C765, hay => hay.HayBale(.95f))),
        new("apiary", kit => kit.Apiary()),
        new("feedMill", kit => kit.Mill(Palette.Rose, Palette.Teal)) { Movements = [Mechanics.Sails] },
        new("bigFeedMill", kit => kit.Mill(Palette.Sky, Palette.Red, 4.3f)) { Movements = [Mechanics.Sails] },
        new("doghouse", kit => kit.Doghouse(0x4FA58E, Palette.Cream)),
    ];

    static IEnumerable<ModelSource> Nature =>
    [
        new("appleTree", kit => kit.FruitTree(Palette.Apple)),
        new("appleTreeGrowing", kit => kit.FruitTree(null, .6f, blossom: 0xFFE3E8)),
        new("appleTreeWithered", kit => kit.FruitTree(null, isWithered: true)),
        new("oak1", kit => kit.Oak()),
        new("pine1", kit => kit.Pine()),
        new("bush", kit => kit.BushGroup()),
        new("rock1", kit => kit.Rocks()),
        new("log", kit => kit.Log()),
        new("flowers1", kit => kit.Flowers()),
        new("reeds1", kit => kit.Reeds()),
        new("tallGrass", kit => kit.TallGrass(withFlowers: false)),
        new("meadowFlowers", kit => kit.TallGrass(withFlowers: true)),
    ];

    static Action<Kit> Small(Action<Kit> emblem) => kit => { using (kit.At(0, .14f, 0, scale: .4f)) emblem(kit); };

    static void Baguettes(Kit kit)
    {
        kit.Box(.7f, .5f, .5f, Palette.WoodLight);
        for (int i = 0; i < 5; i++)
            using (kit.At(-.2f + i * .1f, .5f, i % 2 * .12f - .06f, 0, -12, i * 8 - 16)) kit.Limb(new(0, -.1f, 0), new(0, .42f, 0), .055f, .055f, Palette.WheatDark, 6);
    }

    static void FruitCrate(Kit kit)
    {
        kit.Box(.75f, .4f, .55f, Palette.WoodLight);
        for (int i = 0; i < 8; i++)
            using (kit.At(-.25f + i % 4 * .17f, .42f, i / 4 * .24f - .12f)) kit.Ball(.12f, .12f, .12f, i % 3 == 0 ? Palette.Orange : Palette.Apple, 1, smooth: true);
    }

    static void ClothRolls(Kit kit)
    {
        int[] paints = [Palette.Rose, Palette.Blue, Palette.Wheat];
        for (int i = 0; i < 3; i++)
            using (kit.At(-.2f + i * .22f, 0, i % 2 * .12f, 0, -6, i * 5 - 5)) kit.Lathe([(.12f, 0), (.12f, .9f), (.05f, .9f), (0, .88f)], 8, ring => ring == 0 ? paints[i] : Palette.White);
    }
}
