namespace Corvane.Bake.Models;

static partial class ModelCatalog
{
    /// <summary>The farm's workshops. <see cref="ShopLook"/> explains their colours, and where the goods, the wares and a machine stand.</summary>
    static IEnumerable<ModelSource> Factories =>
    [
        Workshop("bakery", new(Palette.Plum, Palette.Red, Emblems.Loaf)
        {
            Goods = SmallLoaf, Wares = Wares.Baguettes,
        }),
        Workshop("milkFactory", new(0x3B93C9, Palette.Denim, Emblems.MilkCan)
        {
            Walls = 0xF7EBD6, Goods = Small(Emblems.MilkCan), Wares = kit => kit.MilkCans(),
            Machine = kit => kit.Tank(0xDCE8F1, bands: Palette.Denim),
        }),
        Workshop("sugarFactory", new(0xE97C9B, Palette.Rose, Emblems.SugarCubes)
        {
            Walls = 0xFBE6DC, Goods = Small(Emblems.SugarCubes), Wares = kit => kit.Sack(.42f, Palette.White),
            Machine = kit => kit.Tank(Palette.White, bands: Palette.Rose),
        }),
        Workshop("beverageFactory", new(0x5FA845, 0xF0913A, Emblems.Bottle)
        {
            Walls = 0xF6E3B4, Goods = Small(Emblems.Bottle), Wares = kit => kit.Barrel(.34f), HasGable = true,
        }),
        Workshop("snackFactory", new(0xE8943A, Palette.Red, Emblems.Popcorn)
        {
            Goods = Small(Emblems.Popcorn), Wares = kit => kit.Crate(.6f),
        }),
        Workshop("jamKitchen", new(Palette.BarnRed, Palette.Leaf, Emblems.Jar)
        {
            Walls = Palette.Cream, Goods = Small(Emblems.Jar), Wares = Wares.FruitCrate, HasGable = true,
        }),
        Workshop("loomHouse", new(0x7F6FC9, 0x6A5AB5, Emblems.Yarn)
        {
            Walls = 0xF0E2EC, Goods = Small(Emblems.Yarn), Wares = Wares.ClothRolls,
        }),
        Workshop("cookhouse", new(0x2F8C86, Palette.Teal, Emblems.Pot)
        {
            Goods = Small(Emblems.Pot), Wares = Wares.FruitCrate, HasGable = true,
        }),
        Workshop("lanternWorkshop", new(0xE0B02E, Palette.Red, Emblems.PaperLantern)
        {
            Walls = 0xF6D9A4, Goods = Small(Emblems.PaperLantern), Wares = kit => kit.Crate(.6f),
        }),
    ];

    static ModelSource Workshop(string name, ShopLook look) => new(name, kit => kit.Shop(look)) { Movements = Shop };

    static void SmallLoaf(Kit kit)
    {
        using (kit.At(0, .09f, 0))
            kit.Ball(.14f, .1f, .09f, Palette.WheatDark, 1, smooth: true);
    }

    /// <summary>The barn, the mills and the houses of the animals.</summary>
    static IEnumerable<ModelSource> FarmHouses =>
    [
        new("farmBarn", kit => kit.Barn(walls: Palette.BarnRed, roof: Palette.Slate)) { Movements = [Mechanics.BarnDoors] },
        new("cowshed", kit => kit.Pen(walls: 0xC9603E, roof: Palette.Slate, ground: Palette.Sand, corner => corner.HayBale(.95f))),
        new("chickenCoop", kit => kit.Pen(walls: 0xD98A4A, roof: Palette.Honey, ground: 0xD2B277, corner => Feeding.Trough(corner, Palette.Wheat))),
        new("pigFarm", kit => kit.Pen(walls: 0xB9604A, roof: Palette.Rose, ground: 0xB58A5C, Feeding.MudPool)),
        new("lamaFarm", kit => kit.Pen(walls: 0x6FA8A0, roof: 0x4FA58E, ground: 0xA9C765, corner => corner.HayBale(.95f))),
        new("apiary", kit => kit.Apiary()),
        new("feedMill", kit => kit.Mill(cap: Palette.Rose, door: Palette.Teal)) { Movements = [Mechanics.Sails] },
        new("bigFeedMill", kit => kit.Mill(cap: Palette.Sky, door: Palette.Red, height: 4.3f)) { Movements = [Mechanics.Sails] },
        new("doghouse", kit => kit.Doghouse(0x4FA58E, Palette.Cream)),
    ];

    /// <summary>Empty fields, and the crops that grow on them.</summary>
    /// <remarks>A farm has dozens of fields, so they get fewer additional triangles for smooth shade than most models, and crops get none.</remarks>
    static IEnumerable<ModelSource> Fields =>
    [
        // The fields are called field, field2, field3 and so on. They differ only in their soil, so the shop shows a picture of the first one.
        .. Crops.Fields.Select((build, soil) =>
            new ModelSource(soil == 0 ? "field" : $"field{soil + 1}", build) { ShadeDetail = 1, Picture = soil == 0 ? PictureKind.Whole : PictureKind.None }),
        .. Stages("wheat", (kit, growth) => Crops.Grain(kit, growth, ear: 0xFFC83A, stem: 0xD9B646)),
        .. Stages("corn", (kit, growth) => Crops.Maize(kit, growth, cob: 0xFFD23F)),
        .. Stages("carrot", (kit, growth) => Crops.Root(kit, growth, root: Palette.Orange, leaf: 0x5FB548)),
        .. Stages("beet", (kit, growth) => Crops.Root(kit, growth, root: 0xC2356E, leaf: 0x4F9E58)),
        .. Stages("strawberry", (kit, growth) => Crops.Bush(kit, growth, fruit: 0xF0394A, size: .31f, berry: .075f, count: 8)),
        .. Stages("tomato", (kit, growth) => Crops.Bush(kit, growth, fruit: 0xE8412F, size: .4f, berry: .105f, count: 7)),
        .. Stages("potato", (kit, growth) => Crops.Root(kit, growth, root: 0xC99A5B, leaf: 0x6FA84A)),
        .. Stages("cotton", (kit, growth) => Crops.Bush(kit, growth, fruit: 0xFFFDF4, size: .36f, berry: .11f, count: 7)),
        .. Stages("pumpkin", (kit, growth) => Crops.Gourd(kit, growth, fruit: 0xFF9433, rib: 0xE8761F)),
        .. Stages("sunflower", Crops.Sunflower),
        .. Stages("cabbage", Crops.Cabbage),
        .. Stages("hotPepper", (kit, growth) => Crops.Pepper(kit, growth, fruit: 0xE8341F)),
        .. Stages("lavender", (kit, growth) => Crops.Lavender(kit, growth, blossom: 0xA27BE0)),
        .. Stages("blueberry", (kit, growth) => Crops.Bush(kit, growth, fruit: 0x4F66D0, size: .42f, berry: .07f, count: 12)),
    ];

    /// <summary>Creates a crop's three stages of growth, such as <c>wheatField1</c> to <c>wheatField3</c>: seedlings, half grown and ripe.</summary>
    /// <param name="plant">Builds the crop. Its second argument is the growth, from 0 to 1.</param>
    static IEnumerable<ModelSource> Stages(string crop, Action<Kit, float> plant) =>
        new[] { .1f, .62f, 1 }.Select((growth, stage) =>
            new ModelSource($"{crop}Field{stage + 1}", kit => plant(kit, growth)) { ShadeDetail = 0, Picture = PictureKind.None });
}
