namespace Corvane.Bake.Models;

/// <summary>Every model of the game. To add one, name it here and build it from the families.</summary>
static class ModelCatalog
{
    public static IReadOnlyList<ModelSource> All { get; } = [.. Factories, .. FarmHouses, .. Town, .. Decor, .. Nature, .. Upriver, .. Ways, .. Obstacles, .. Finds, .. Tales, .. Fields, .. Living, .. Traffic];

    static IEnumerable<ModelSource> Factories =>
    [
        Workshop("bakery", new(Palette.Plum, Palette.Red, Emblems.Loaf)
        {
            Goods = loaf => { using (loaf.At(0, .09f, 0)) loaf.Ball(.14f, .1f, .09f, 0xDC9A2C, 1, smooth: true); },
            Wares = Wares.Baguettes,
        }),
        Workshop("milkFactory", new(0x3B93C9, Palette.Denim, Emblems.MilkCan)
        {
            Walls = 0xF7EBD6, Goods = Small(Emblems.MilkCan), Wares = can => can.MilkCans(), Machine = tank => tank.Tank(0xDCE8F1, Palette.Denim),
        }),
        Workshop("sugarFactory", new(0xE97C9B, Palette.Rose, Emblems.SugarCubes)
        {
            Walls = 0xFBE6DC, Goods = Small(Emblems.SugarCubes), Wares = sack => sack.Sack(.42f, Palette.White), Machine = tank => tank.Tank(Palette.White, Palette.Rose),
        }),
        Workshop("beverageFactory", new(0x5FA845, 0xF0913A, Emblems.Bottle)
        {
            Walls = 0xF6E3B4, Goods = Small(Emblems.Bottle), Wares = barrel => barrel.Barrel(.34f), HasGable = true,
        }),
        Workshop("snackFactory", new(0xE8943A, Palette.Red, Emblems.Popcorn) { Goods = Small(Emblems.Popcorn), Wares = crate => crate.Crate(.6f) }),
        Workshop("jamKitchen", new(Palette.BarnRed, 0x6DB541, Emblems.Jar)
        {
            Walls = 0xFBEBCB, Goods = Small(Emblems.Jar), Wares = Wares.FruitCrate, HasGable = true,
        }),
        Workshop("loomHouse", new(0x7F6FC9, 0x6A5AB5, Emblems.Yarn) { Walls = 0xF0E2EC, Goods = Small(Emblems.Yarn), Wares = Wares.ClothRolls }),
        Workshop("cookhouse", new(0x2F8C86, Palette.Teal, Emblems.Pot) { Goods = Small(Emblems.Pot), Wares = Wares.FruitCrate, HasGable = true }),
        Workshop("lanternWorkshop", new(0xE0B02E, Palette.Red, Emblems.PaperLantern) { Walls = 0xF6D9A4, Goods = Small(Emblems.PaperLantern), Wares = crate => crate.Crate(.6f) }),
    ];

    static IReadOnlyList<Movement> Door => [Mechanics.Door];

    static IReadOnlyList<Movement> Shop => [.. Mechanics.Working, Mechanics.Door];

    static ModelSource Opens(ModelSource house) => house with { Movements = Door };

    static ModelSource Workshop(string name, ShopLook look) => new(name, kit => kit.Shop(look)) { Movements = Shop };

    static IEnumerable<ModelSource> FarmHouses =>
    [
        new("farmBarn", kit => kit.Barn(Palette.BarnRed, Palette.Slate)) { Movements = [Mechanics.BarnDoors] },
        new("cowshed", kit => kit.Pen(0xC9603E, Palette.Slate, Palette.Sand, hay => hay.HayBale(.95f))),
        new("chickenCoop", kit => kit.Pen(0xD98A4A, Palette.Honey, 0xD2B277, corn => FarmBuildings.Trough(corn, Palette.Wheat))),
        new("pigFarm", kit => kit.Pen(0xB9604A, Palette.Rose, 0xB58A5C, FarmBuildings.MudPool)),
        new("lamaFarm", kit => kit.Pen(0x6FA8A0, 0x4FA58E, 0xA9C765, hay => hay.HayBale(.95f))),
        new("apiary", kit => kit.Apiary()),
        new("feedMill", kit => kit.Mill(Palette.Rose, Palette.Teal)) { Movements = [Mechanics.Sails] },
        new("bigFeedMill", kit => kit.Mill(Palette.Sky, Palette.Red, 4.3f)) { Movements = [Mechanics.Sails] },
        new("doghouse", kit => kit.Doghouse(0x4FA58E, Palette.Cream)),
    ];

    static IEnumerable<ModelSource> Town =>
    [
        new("cityHall", kit => kit.Hall(CityHall)) { Movements = Door },
        new("cityHallFestival", kit => kit.Hall(CityHall with { IsFestive = true, Roof = Palette.Rose, Trim = Palette.Wheat })) { Movements = Door },
        new("academy", kit => kit.Hall(new(5, 3.6f, 2, 0xE9C39B, 0x2F8C86, Palette.White) { Emblem = Emblems.Book })) { Movements = Door },
        new("bureau", kit => kit.Hall(new(5, 3.6f, 2, 0xF2D2C2, Palette.Plum, 0x8A4F9E) { Emblem = Emblems.Compasses })) { Movements = Door },
        .. Levels("harbourSchool", 3, level =>
            kit => kit.Hall(new(level == 1 ? 3.9f : 4.5f, 2.9f, level >= 2 ? 2 : 1, 0xF7E3BE, 0x3F7FB5, Palette.White) { Tower = level == 3 ? 2.6f : 1.9f, Emblem = Emblems.Book })).Select(Opens),
        .. Levels("shadowTheatre", 3, level => kit => kit.Hall(new(5.2f, 3.6f, level >= 2 ? 2 : 1, 0xD9B0D0, 0x7D3F7A, Palette.Wheat)
        {
            Tower = level == 3 ? 2.4f : 1.6f, TowerX = -1.6f, Emblem = Emblems.Masks, IsFestive = level == 3,
        })).Select(Opens),
        .. Levels("observatory", 3, level => kit => kit.Observatory(level)).Select(observatory => observatory with { Movements = [Mechanics.Dome] }),
        .. Levels("winterGarden", 3, level => kit => kit.Glasshouse(level)).Select(Opens),
        .. Levels("kettleCafe", 3, level =>
            kit => kit.Shop(new(Palette.Blue, 0x3B7FC0, Emblems.Kettle) { Level = level, Goods = Small(Emblems.Teacup), Wares = cup => cup.CafeTable(0x3B7FC0), IsCafe = true })).Select(Opens),
        .. Levels("seagullTeaRoom", 3, level =>
            kit => kit.Shop(new(0x63B7C9, Palette.Teal, Emblems.Teacup) { Level = level, Goods = Small(Emblems.Teacup), Wares = cup => cup.CafeTable(Palette.Teal), HasGable = true, IsCafe = true })).Select(Opens),
        .. Homes("farmHouse", 3, new(Palette.Terracotta, Palette.Teal)),
        .. Homes("lilyHouse", 3, new(Palette.Rose, Palette.Denim)),
        .. Homes("rayHouse", 4, new(Palette.Sky, Palette.Red)),
        .. Homes("victoriaHouse", 3, new(0x4FA58E, Palette.Honey)),
        .. Homes("ericHouse", 3, new(0x3F6FA8, Palette.White) { Walls = 0xF3E9DA }),
        .. Homes("williamHouse", 3, new(Palette.Plum, Palette.Wheat)),
        .. Homes("avaniHouse", 3, new(Palette.Honey, 0x4F9E58)),
        .. Homes("jeffHouse", 3, new(0xE97C9B, 0x3E8E86)),
        .. Homes("ivyHouse", 3, new(0x6DA84B, Palette.White) { IsOvergrown = true }),
        .. Homes("oceanHouse", 3, new(Palette.Blue, Palette.Wheat) { Walls = 0xE6F3F2 }),
        .. Homes("farmHouseHoney", 3, new(Palette.Wheat, 0xB5652E) { Walls = 0xFCE7B2 }),
        .. Homes("lilyHouseIvy", 3, new(Palette.Rose, Palette.Denim) { IsOvergrown = true }),
        new("chimneySmoke", kit => kit.Smoke(detail: 2)) { Shade = 0, ShadeDetail = 0, Movements = [Mechanics.Rising], Picture = PictureKind.None },
        new("orderboard", kit => kit.OrderBoard(Palette.Terracotta)) { Movements = [Mechanics.Notes] },
        new("orderboardBlossom", kit => kit.OrderBoard(0xE97C9B, 0xFFC2D2)) { Movements = [Mechanics.Notes] },
        new("orderboardSnow", kit => kit.OrderBoard(Palette.Sky, 0xFAFDFF)) { Movements = [Mechanics.Notes] },
        new("market", kit => kit.Market()) { Movements = [Mechanics.Awnings] },
        new("port", kit => kit.Port()) { Movements = Mechanics.Crane },
        new("hydroplanePier", kit => kit.Pier()) { Movements = [Mechanics.WindSock] },
        new("bureauDesk", kit => kit.DrawingDesk()),
        new("garbageTruck", kit => kit.SortingYard()) { Movements = [Mechanics.Lids] },
        new("newsBoard", kit => kit.NewsBoard()),
        new("saltIsland", kit => kit.Island(Wares.Salt)),
        new("cocoaIsland", kit => kit.Island(cocoa => Wares.Pods(cocoa, 0xC9702F))),
        new("vanillaIsland", kit => kit.Island(vanilla => vanilla.Flowers(12, .45f))),
        new("starfishIsland", kit => kit.Island(Wares.Starfish)),
        new("raceIsland", kit => kit.RaceIsland()),
        new("sortIsland", kit => kit.SortIsland()) { Movements = EventIslands.Sorting },
        new("eventIsland", kit => kit.QuietIsland()),
        new("coveredIsland", kit => kit.CoveredIsland()),
        new("barnSunrise", kit => kit.Barn(0xE8943A, 0x8A4F6E)) { Movements = [Mechanics.BarnDoors] },
        new("doghouseRoyal", kit => kit.Doghouse(Palette.Purple, 0xFCE7B2)),
    ];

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
        new("buriedWhale", kit => kit.BuriedWhale()),
        new("buriedKey", kit => kit.Key()),
        new("buriedLantern", kit => kit.BuriedLantern()),
        new("landedBalloon", kit => kit.LandedBalloon()),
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
        new("troughFeed", kit => kit.TroughFeed(Palette.Wheat)) { Movements = [FarmBuildings.Running], Picture = PictureKind.None },
        new("troughGoldenFeed", kit =>
        {
            kit.PigTrough(Palette.Honey);
            kit.TroughFeed(0xFFC61A);
        }) { Movements = [FarmBuildings.Running], Picture = PictureKind.None },
        new("snooze", kit => kit.Snooze()) { Shade = 0, ShadeDetail = 0, Movements = [Mechanics.Snoozing], Picture = PictureKind.None },
        new("jetty", kit => { using (kit.At(0, .1f, 0)) kit.Planks(1.3f, 5); }) { Picture = PictureKind.None },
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
        .. GroundTiles.Quarters.Prepend("").Select(quarter => new ModelSource("clover" + quarter, kit => kit.Clover(quarter)) { ShadeDetail = 0, Picture = PictureKind.None }),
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

    static IEnumerable<ModelSource> Nature =>
    [
        .. Orchard("appleTree", Palette.Apple, 0xFFE3E8),
        .. Orchard("cherryTree", 0xC4213F, 0xFFB9CC),
        .. Orchard("lemonTree", 0xFFD93B, Palette.White),
        .. Kinds("fruitTree", 3, kit => kit.FruitTree(Palette.Apple)),
        .. Kinds("oak", 3, kit => kit.Oak()),
        .. Kinds("pine", 3, kit => kit.Pine()),
        .. Kinds("rock", 2, kit => kit.Rocks()),
        .. Kinds("flowers", 3, kit => kit.Flowers()),
        .. Kinds("reeds", 2, kit => kit.Reeds()),
        new("bush", kit => kit.BushGroup()) { Picture = PictureKind.None },
        new("log", kit => kit.Log()) { Picture = PictureKind.None },
        new("oldCart", kit => kit.OldCart()) { Picture = PictureKind.None },
        new("stoneRing", kit => kit.StoneRing()) { Picture = PictureKind.None },
        new("hollowStump", kit => kit.HollowStump()) { Picture = PictureKind.None },
        new("ruin", kit => kit.Ruin()) { Picture = PictureKind.None },
        new("tallGrass", kit => kit.TallGrass(withFlowers: false)) { Picture = PictureKind.None },
        new("meadowFlowers", kit => kit.TallGrass(withFlowers: true)) { Picture = PictureKind.None },
    ];

    static IEnumerable<ModelSource> Upriver =>
    [
        .. Enumerable.Range(1, 3).Select(size => new ModelSource($"cloudCover{size}", kit => kit.CloudCover(size * 2)) { Shade = .2f, ShadeDetail = 0, Picture = PictureKind.None }),
        new("riverGate", kit => kit.RiverGate(isOpen: false)),
        new("riverGateOpen", kit => kit.RiverGate(isOpen: true)),
        new("lampBoat", kit => kit.LampBoat()) { Movements = [StoryProps.Floating] },
        new("beacon", kit => kit.Beacon(isLit: false)),
        new("beaconLit", kit => kit.Beacon(isLit: true)),
        new("bramble", kit => kit.Bramble()),
        new("campSite", kit => kit.CampSite()) { Picture = PictureKind.None },
        new("camp", kit => kit.Camp()),
        new("lunchTable", kit => kit.LunchTable()),
        new("laidTable", kit => kit.LaidTable(hasLetter: false)) { Picture = PictureKind.None },
        new("laidTableLetter", kit => kit.LaidTable(hasLetter: true)) { Picture = PictureKind.None },
        new("kilnCold", kit => kit.Kiln(isLit: false)) { ShadeDetail = 2, Picture = PictureKind.None },
        new("kiln", kit => kit.Kiln(isLit: true)) { ShadeDetail = 2, Movements = [Mechanics.Rising] },
        new("lostProperty", kit => kit.LostProperty()) { ShadeDetail = 2, Picture = PictureKind.None },
    ];

    static IEnumerable<ModelSource> Ways =>
    [
        new("brokenBridge", kit => kit.RiverBridge(isMended: false)),
        new("woodenBridge", kit => kit.RiverBridge(isMended: true)) { Picture = PictureKind.None },
        new("rockSlide", kit => kit.RockSlide()) { ShadeDetail = 1, Picture = PictureKind.None },
        new("slateStairs", kit => kit.SlateStairs()) { ShadeDetail = 2, Picture = PictureKind.None },
        new("logStairs", kit => kit.LogStairs()) { Picture = PictureKind.None },
        new("ropePosts", kit => kit.RopePosts(3.75f)) { Picture = PictureKind.None },
        new("ropeBridge", kit => kit.RopeBridge(3.75f)) { Picture = PictureKind.None },
        new("ferryPosts", kit => { using (kit.At(0, 0, 0, 90)) kit.RopePosts(6.2f); }) { Picture = PictureKind.None },
        new("ropeFerry", kit => { using (kit.At(0, 0, 0, 90)) kit.RopeFerry(6.2f); }) { ShadeDetail = 1, Picture = PictureKind.None },
        new("sunkenStones", kit => kit.SteppingStones(isLaid: false)) { Picture = PictureKind.None },
        new("steppingStones", kit => kit.SteppingStones(isLaid: true)) { Picture = PictureKind.None },
    ];

    static IEnumerable<ModelSource> Obstacles =>
    [
        new("driftLog", kit => kit.DriftLog()) { ShadeDetail = 1, Picture = PictureKind.None },
        new("oldNet", kit => kit.OldNet()) { ShadeDetail = 0, Picture = PictureKind.None },
        new("slateBlock", kit => kit.SlateBlock()) { Picture = PictureKind.None },
        new("fallenPine", kit => kit.FallenPine()) { Picture = PictureKind.None },
        new("glassHeap", kit => kit.GlassHeap()) { ShadeDetail = 1, Picture = PictureKind.None },
        new("appleHeap", kit => kit.AppleHeap()) { ShadeDetail = 1, Picture = PictureKind.None },
        new("flotsam", kit => kit.Flotsam()) { Picture = PictureKind.None },
    ];

    static IEnumerable<ModelSource> Finds =>
    [
        Find("wreckedFerry", kit => kit.HalfFerry()),
        Find("musicBox", kit => kit.MusicBox()),
        Find("snailTrack", kit => kit.SnailTrack()),
        Find("lonelyOven", kit => kit.LonelyOven()) with { Movements = [Mechanics.Rising] },
        Find("ownFootprint", kit => kit.OwnFootprint()),
        Find("spoonNest", kit => kit.SpoonNest()),
        Find("sleepingBell", kit => kit.SleepingBell()) with { Movements = [Mechanics.Snoozing] },
        Find("llamaPortrait", kit => kit.LamaPortrait()),
        Find("skyLadder", kit => kit.SkyLadder()),
        Find("umbrella", kit => kit.Umbrella()),
        Find("boots", kit => kit.Boots()),
        // The icon of this name is drawn.
        Find("teapot", kit => kit.Teapot()) with { Picture = PictureKind.None },
        Find("captainsCap", kit => kit.CaptainsCap()),
        Find("trumpet", kit => kit.Trumpet()),
    ];

    /// <summary>Larger than life, to be seen between bushes.</summary>
    static ModelSource Find(string name, Action<Kit> build) => new(name, kit => { using (kit.At(0, 0, 0, scale: 1.2f)) build(kit); }) { ShadeDetail = 2 };

    static IEnumerable<ModelSource> Tales =>
    [
        new("ducklings", kit => kit.Ducklings()) { ShadeDetail = 0, Movements = StoryProps.Waddling(5), Picture = PictureKind.None },
        new("duckling", kit => kit.Duckling("duckling")) { ShadeDetail = 0, Movements = StoryProps.Waddling(1), Picture = PictureKind.None },
        new("foundPage", kit => kit.FoundPage()) { ShadeDetail = 0, Movements = [StoryProps.Fluttering], Picture = PictureKind.None },
        new("questionTree", kit => kit.QuestionTree()) { ShadeDetail = 1, Movements = StoryProps.Rustling, Picture = PictureKind.None },
    ];

    static IEnumerable<ModelSource> Living =>
    [
        .. Cast.All.Select(person => new ModelSource(person.Key, kit => kit.Person(person.Value)) { Shade = .4f, ShadeDetail = 0, Movements = People.Movements, Picture = PictureKind.Portrait }),
        Animal("cow", kit => kit.Cow(), Animals.Grazing(bend: 60)),
        Animal("pig", kit => kit.Pig(), Animals.FourLegged),
        Animal("lama", kit => kit.Lama(0xFBF1DE), Animals.Grazing(bend: 104)),
        Animal("lamaBrown", kit => kit.Lama(0xC99A6B), Animals.Grazing(bend: 104)),
        Animal("dog", kit => kit.Dog(), Animals.Loyal),
        Animal("zazoza", kit => kit.Cat(), Animals.Lazy) with { Picture = PictureKind.Whole },
        Animal("hen", kit => kit.Bird(Palette.White, Palette.Red), Birds.Feathered),
        Animal("henBrown", kit => kit.Bird(0xD98A4A, Palette.Red), Birds.Feathered),
        Animal("chick", kit => kit.Bird(0xFFDF6E, comb: null, .5f), Birds.Feathered),
        Animal("duck", kit => kit.Bird(0xF3EBDD, Palette.Wheat, .9f, isDuck: true), Birds.Feathered),
        Animal("bee", kit => kit.Bee(), Birds.Buzzing),
        Animal("gull", kit => kit.Gull(), Birds.Buzzing),
        Animal("rabbit", kit => kit.Rabbit(0xC99A6B), WildAnimals.Hopping),
        Animal("rabbitGrey", kit => kit.Rabbit(0xB8AFA6), WildAnimals.Hopping),
        Animal("butterflyBlue", kit => kit.Butterfly(0x6FB7F0, 0x3F6FC0), WildAnimals.Fluttering),
        Animal("butterflyYellow", kit => kit.Butterfly(0xFFD95A, 0xF08A3A), WildAnimals.Fluttering),
        Animal("butterflyPink", kit => kit.Butterfly(0xFFB3CC, 0xC9568A), WildAnimals.Fluttering),
        // What is met in the race over the river, and what works on the boards of games.
        new("racePlane", kit => kit.RacePlane()) { Movements = RaceCourse.Racing, Picture = PictureKind.None },
        new("raceFlag", kit => kit.RaceFlag(0xFF4A3F)) { Movements = RaceCourse.Waving, Picture = PictureKind.None },
        new("raceFlagDouble", kit => kit.RaceFlag(0xFFC21F)) { Movements = RaceCourse.Waving, Picture = PictureKind.None },
        new("raceDoubler", kit => kit.RaceDoubler()) { Movements = RaceCourse.Glinting, Picture = PictureKind.None },
        new("raceGull", kit => kit.RaceGull()) { Movements = RaceCourse.Crossing, Picture = PictureKind.None },
        new("raceCloud", kit => kit.RaceCloud(isStormy: false)) { Picture = PictureKind.None },
        new("raceStorm", kit => kit.RaceCloud(isStormy: true)) { Movements = RaceCourse.Thundering, Picture = PictureKind.None },
        new("digShovel", kit => kit.DigShovel()) { Movements = GameTools.Digging, Picture = PictureKind.None },
        new("rakeSweep", kit => kit.Rake()) { Movements = GameTools.Sweeping, Picture = PictureKind.None },
    ];

    static IEnumerable<ModelSource> Traffic =>
    [
        .. new[] { Palette.Red, Palette.Wheat, Palette.Blue }.Select((paint, i) => new ModelSource($"miniCar{i + 1}", kit => kit.Car(paint)) { Movements = Vehicles.Driving }),
        .. new (Paint Body, Paint Stripe)[] { (Palette.White, Palette.Blue), (Palette.Teal, Palette.White), (Palette.Pink, Palette.Red) }
            .Select((paint, i) => new ModelSource($"milkVan{i + 1}", kit => kit.Van(paint.Body, paint.Stripe, Vehicles.CowBadge)) { Movements = Vehicles.Driving }),
        new("schoolBus", kit => kit.Bus()) { Movements = Vehicles.Driving },
        new("sortingTruck", kit => kit.SortingTruck()) { Movements = Vehicles.Driving },
        new("vespa", kit => kit.Scooter(Palette.Wheat)) { Movements = Vehicles.Cycling },
        new("package", kit =>
        {
            kit.Crate(.4f);
            using (kit.Part("balloons", 0, 0, 0)) Vehicles.Balloons(kit);
        }) { Movements = Vehicles.Swaying, Picture = PictureKind.None },
        new("cityBike", kit => kit.Bicycle(Palette.Teal, Vehicles.Basket)) { Movements = Vehicles.Cycling },
        new("cargoBike", kit => kit.Bicycle(Palette.Red, Vehicles.CargoBox)) { Movements = Vehicles.Cycling },
        new("boat", kit => kit.Rowboat(Palette.Red)),
        new("ship1", kit => kit.Ship(Palette.Wood, 0xF6725A, Palette.Wheat)),
        new("ship2", kit => kit.Ship(0x8A5A3A, Palette.Blue, Palette.Red)),
        new("ship3", kit => kit.Ship(0xB5783F, 0x5FA845, Palette.White)),
        new("ship4", kit => kit.Ship(0x7A5A4A, Palette.Purple, Palette.Wheat)),
        new("shipMoonlight", kit => kit.Ship(0x4A5A8A, 0x8FA6E0, Palette.WheatLight)),
        new("shipLamplight", kit => kit.LampShip()),
        new("buoy", Harbour.Buoy) { Picture = PictureKind.None },
        new("deckCrate", Vehicles.DeckCrate) { Picture = PictureKind.None },
        new("deckPallet", Vehicles.DeckPallet) { Picture = PictureKind.None },
        new("deckCrateShut", kit => kit.Crate(.42f)) { Picture = PictureKind.None },
        new("hydroplane1", kit => kit.Hydroplane(Palette.Red, Palette.Wheat)) { Movements = Vehicles.Flying },
        new("hydroplane2", kit => kit.Hydroplane(Palette.Blue, Palette.White)) { Movements = Vehicles.Flying },
        new("hydroplane3", kit => kit.Hydroplane(0x5FA845, Palette.Wheat)) { Movements = Vehicles.Flying },
    ];

    static ModelSource Animal(string name, Action<Kit> build, IReadOnlyList<Movement> movements) =>
        new(name, build) { Shade = .4f, ShadeDetail = 0, Movements = movements, Picture = PictureKind.None };

    static IEnumerable<ModelSource> Fields =>
    [
        .. Crops.Fields.Select((build, look) => new ModelSource(look == 0 ? "field" : $"field{look + 1}", build) { ShadeDetail = 1, Picture = look == 0 ? PictureKind.Whole : PictureKind.None }),
        .. Stages("wheat", (kit, growth) => Crops.Grain(kit, growth, 0xFFC83A, 0xD9B646)),
        .. Stages("corn", (kit, growth) => Crops.Maize(kit, growth, 0xFFD23F)),
        .. Stages("carrot", (kit, growth) => Crops.Root(kit, growth, Palette.Orange, 0x5FB548)),
        .. Stages("beet", (kit, growth) => Crops.Root(kit, growth, 0xC2356E, 0x4F9E58)),
        .. Stages("strawberry", (kit, growth) => Crops.Bush(kit, growth, 0xF0394A, .31f, .075f, 8)),
        .. Stages("tomato", (kit, growth) => Crops.Bush(kit, growth, 0xE8412F, .4f, .105f, 7)),
        .. Stages("potato", (kit, growth) => Crops.Root(kit, growth, 0xC99A5B, 0x6FA84A)),
        .. Stages("cotton", (kit, growth) => Crops.Bush(kit, growth, 0xFFFDF4, .36f, .11f, 7)),
        .. Stages("pumpkin", (kit, growth) => Crops.Gourd(kit, growth, 0xFF9433, 0xE8761F)),
        .. Stages("sunflower", Crops.Sunflower),
        .. Stages("cabbage", Crops.Cabbage),
        .. Stages("hotPepper", (kit, growth) => Crops.Pepper(kit, growth, 0xE8341F)),
        .. Stages("lavender", (kit, growth) => Crops.Lavender(kit, growth, 0xA27BE0)),
        .. Stages("blueberry", (kit, growth) => Crops.Bush(kit, growth, 0x4F66D0, .42f, .07f, 12)),
    ];

    /// <summary>A crop as seedlings, half grown and ripe.</summary>
    static IEnumerable<ModelSource> Stages(string crop, Action<Kit, float> plant) =>
        new[] { .1f, .62f, 1 }.Select((growth, stage) => new ModelSource($"{crop}Field{stage + 1}", kit => plant(kit, growth)) { ShadeDetail = 0, Picture = PictureKind.None });

    /// <summary>A tree with ripe fruit, before that in blossom and with small green fruit, and tired of bearing.</summary>
    static IEnumerable<ModelSource> Orchard(string name, Paint fruit, Paint blossom) =>
    [
        new(name, kit => kit.FruitTree(fruit)),
        new(name + "Growing1", kit => kit.FruitTree(null, .6f, blossom: blossom)) { Twin = name },
        new(name + "Growing2", kit => kit.FruitTree(0xC4F08E, .85f)) { Twin = name, Picture = PictureKind.None },
        new(name + "Withered", kit => kit.FruitTree(null, isWithered: true)),
    ];

    /// <summary>Some that differ only by accident, so that a wood doesn't look stamped.</summary>
    static IEnumerable<ModelSource> Kinds(string name, int count, Action<Kit> build) =>
        Enumerable.Range(1, count).Select(kind => new ModelSource(name + kind, build) { Picture = PictureKind.None });

    static HallLook CityHall => new(6.6f, 3.9f, 2, Palette.Cream, 0xD9603A, Palette.Teal) { Tower = 2.4f };

    /// <summary>One model for each level that the town can build.</summary>
    static IEnumerable<ModelSource> Levels(string name, int count, Func<int, Action<Kit>> build) =>
        Enumerable.Range(1, count).Select(level => new ModelSource(name + level, build(level)));

    static IEnumerable<ModelSource> Homes(string name, int count, HouseLook look) =>
        Levels(name, count, level => kit => kit.House(look with { Level = level })).Select(Opens);

    static Action<Kit> Small(Action<Kit> emblem) => kit => { using (kit.At(0, .14f, 0, scale: .4f)) emblem(kit); };
}
