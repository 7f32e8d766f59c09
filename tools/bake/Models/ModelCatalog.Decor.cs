namespace Corvane.Bake.Models;

static partial class ModelCatalog
{
    static IEnumerable<ModelSource> Decor =>
    [
        new("hayBale", kit => kit.HayBale(1.15f)),
        new("scarecrow", kit => kit.Scarecrow()),
        new("milkCans", kit => kit.MilkCans()),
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
        new("lantern", kit => kit.Lantern(1.3f)) { Picture = PictureKind.None },
        new("bench", kit => kit.Bench(Palette.Wood)) { Picture = PictureKind.None },
        new("floatingLantern", kit => kit.FloatingLantern()) { Picture = PictureKind.None },
        new("seaChest", kit => kit.SeaChest()) { Picture = PictureKind.None },
        new("balloon", kit => { using (kit.At(0, .5f, 0)) kit.Ball(.3f, .37f, .3f, Palette.White, 2, smooth: true); }) { Picture = PictureKind.None },
        new("foodBowl", kit => kit.Bowl(Palette.Wood)) { Picture = PictureKind.None },
        new("feed", kit => kit.Feed(Palette.Wheat)) { Picture = PictureKind.None },
        new("goldenFeed", kit =>
        {
            kit.Bowl(Palette.Honey);
            kit.Feed(0xFFC61A);
        }) { Picture = PictureKind.None },
        new("trough", kit => kit.PigTrough(Palette.Wood)) { Picture = PictureKind.None },
        new("troughFeed", kit => kit.TroughFeed(Palette.Wheat)) { Movements = [Feeding.Running], Picture = PictureKind.None },
        new("troughGoldenFeed", kit =>
        {
            kit.PigTrough(Palette.Honey);
            kit.TroughFeed(0xFFC61A);
        }) { Movements = [Feeding.Running], Picture = PictureKind.None },
        new("snooze", kit => kit.Snooze()) { Shade = 0, ShadeDetail = 0, Movements = [Mechanics.Snoozing], Picture = PictureKind.None },
        new("jetty", kit => kit.Jetty()) { Picture = PictureKind.None },
        new("sign", kit => kit.SignPost()) { Picture = PictureKind.None },
        new("clearing", kit => kit.Clearing()) { Movements = Clearings.Sawing, Picture = PictureKind.None },
        new("roadFlag", kit => kit.RoadFlag()) { Picture = PictureKind.None },
        new("fencePost", kit => kit.FencePost()) { Picture = PictureKind.None },
        new("fenceRail", kit => kit.FenceRail()) { Picture = PictureKind.None },
        .. Enumerable.Range(1, 4).Select(level => new ModelSource($"road{level}", kit => kit.Road(level)) { ShadeDetail = 0 }),
        .. from level in new[] { 1, 3 }
           from end in Groundwork.RoadEnds
           select new ModelSource($"road{level}{end.Neighbours}", kit => kit.Road(level, end.Corners)) { ShadeDetail = 0, Picture = PictureKind.None },
        .. GroundTiles.PathEnds.Select(ends => new ModelSource("trodden" + ends, kit => kit.TroddenPath(ends)) { ShadeDetail = 0, Picture = PictureKind.None }),
        .. GroundTiles.Quarters.Prepend("").Select(quarter =>
            new ModelSource("clover" + quarter, kit => kit.Clover(quarter)) { ShadeDetail = 0, Picture = PictureKind.None }),
        .. Enumerable.Range(1, 5).SelectMany(cells => new ModelSource[]
        {
            new($"lot{cells}", kit => kit.Lot(cells)) { Picture = PictureKind.None },
            new($"buildingSite{cells}", kit => kit.BuildingSite(cells)) { Picture = PictureKind.None },
        }),
        new("pierLot", kit => kit.Lot(3, isOverWater: true)) { Picture = PictureKind.None },
        new("buildingSiteBegun", kit => kit.BuildingSite(3, rows: 1)) { Picture = PictureKind.None },
        new("buildingSiteBegun2", kit => kit.BuildingSite(2, rows: 1)) { Picture = PictureKind.None },
        new("scaffolding2", kit => kit.BuildingSite(2, rows: 0)) { Picture = PictureKind.None },
        new("scaffolding", kit => kit.BuildingSite(3, rows: 0)) { Picture = PictureKind.None },
    ];
}
