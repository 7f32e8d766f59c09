namespace Corvane.Bake.Models;

static partial class ModelCatalog
{
    /// <summary>The decorations that players place on the farm or in the town.</summary>
    static IEnumerable<ModelSource> Decor =>
    [
        new("hayBale", kit => kit.HayBale(1.15f)),
        new("scarecrow", kit => kit.Scarecrow()),
        new("milkCans", kit => kit.MilkCans()),
        // The flowers already have many triangles.
        new("flowerBed", kit => kit.FlowerBed()) { ShadeDetail = 1 },
        new("duckPond", kit => kit.DuckPond()),
        new("woodenBench", kit => kit.Bench(Palette.WoodLight)),
        new("lanternPost", kit => kit.Lantern()),
        new("oldWell", kit => kit.Well()),
        new("berryArch", kit => kit.BerryArch()),
        new("toyWindmill", kit => kit.ToyWindmill()) { Movements = [Mechanics.Sails] },
        new("picnicTable", kit => kit.PicnicTable()),
        new("starGazebo", kit => kit.StarGazebo()),
        new("loveCitySign", kit => kit.LoveSign()),
        new("squareFountain", kit => kit.Fountain()),
        new("harbourAnchor", kit => kit.Anchor()),
        new("loomMonument", kit => kit.LoomMonument()),
        new("starTelescope", kit => kit.StarTelescope()),
        new("paperBoats", kit => kit.PaperBoats()),
        new("flowerCart", kit => kit.FlowerCart()),
        new("songClock", kit => kit.SongClock()),
        new("kiteTree", kit => kit.KiteTree()),
        new("glassWhale", kit => kit.GlassWhale()),
        new("gardenUmbrella", kit => kit.GardenUmbrella()),
        new("catStatue", kit => kit.StoneCat()),
        new("moonBridge", kit => kit.MoonBridge()),
    ];

    /// <summary>Objects of the land, of scenarios and of the farm.</summary>
    static IEnumerable<ModelSource> Props => WithoutPictures(
    [
        new("lantern", kit => kit.Lantern(1.3f)),
        new("bench", kit => kit.Bench(Palette.Wood)),
        new("floatingLantern", kit => kit.FloatingLantern()),
        new("seaChest", kit => kit.SeaChest()),
        new("balloon", Balloon),
        new("jetty", kit => kit.Jetty()),
        new("sign", kit => kit.SignPost()),
        new("clearing", kit => kit.Clearing()) { Movements = Clearings.Sawing },
        new("foodBowl", kit => kit.Bowl(Palette.Wood)),
        new("feed", kit => kit.Feed(Palette.Wheat)),
        new("goldenFeed", kit => kit.GoldenBowl()),
        new("trough", kit => kit.PigTrough(Palette.Wood)),
        new("troughFeed", kit => kit.TroughFeed(Palette.Wheat)) { Movements = [Feeding.Running] },
        new("troughGoldenFeed", kit => kit.GoldenPigTrough()) { Movements = [Feeding.Running] },
        // These letters float in the air, so nothing shades them.
        new("snooze", kit => kit.Snooze()) { Shade = 0, ShadeDetail = 0, Movements = [Mechanics.Snoozing] },
    ]);

    /// <summary>Roads, paths, clover and fences, which fit their neighbours. A road has a picture for each of its levels.</summary>
    static IEnumerable<ModelSource> Tiles =>
    [
        .. Enumerable.Range(1, 4).Select(level => FlatGround($"road{level}", kit => kit.Road(level))),
        .. WithoutPictures(
        [
            // The ends and bends of roads. The game uses only levels 1 and 3.
            .. from level in new[] { 1, 3 }
               from end in Groundwork.RoadEnds
               select FlatGround($"road{level}{end.Neighbours}", kit => kit.Road(level, end.Corners)),
            .. GroundTiles.PathEnds.Select(ends => FlatGround("trodden" + ends, kit => kit.TroddenPath(ends))),
            FlatGround("clover", kit => kit.Clover("")),
            .. GroundTiles.Quarters.Select(quarter => FlatGround("clover" + quarter, kit => kit.Clover(quarter))),
            new("roadFlag", kit => kit.RoadFlag()),
            new("fencePost", kit => kit.FencePost()),
            new("fenceRail", kit => kit.FenceRail()),
        ]),
    ];

    /// <summary>Empty lots and building sites. A digit in the name is the width in cells. Names without a digit stand for three cells.</summary>
    static IEnumerable<ModelSource> Lots => WithoutPictures(
    [
        .. Enumerable.Range(1, 5).Select(cells => new ModelSource($"lot{cells}", kit => kit.Lot(cells))),
        new("pierLot", kit => kit.Lot(3, isOverWater: true)),
        // The stages of a construction are buildingSiteBegun, buildingSite and scaffolding. The last one has no walls, so that the building fits into it.
        .. Enumerable.Range(1, 5).Select(cells => new ModelSource($"buildingSite{cells}", kit => kit.BuildingSite(cells))),
        new("buildingSiteBegun", kit => kit.BuildingSite(3, rows: 1)),
        new("buildingSiteBegun2", kit => kit.BuildingSite(2, rows: 1)),
        new("scaffolding", kit => kit.BuildingSite(3, rows: 0)),
        new("scaffolding2", kit => kit.BuildingSite(2, rows: 0)),
    ]);

    /// <summary>Creates the model of a flat cell of ground, which needs no additional triangles for smooth shade.</summary>
    static ModelSource FlatGround(string name, Action<Kit> build) => new(name, build) { ShadeDetail = 0 };

    /// <summary>Builds a white balloon, which the game tints.</summary>
    static void Balloon(Kit kit)
    {
        using (kit.At(0, .5f, 0))
            kit.Ball(.3f, .37f, .3f, Palette.White, 2, smooth: true);
    }
}
