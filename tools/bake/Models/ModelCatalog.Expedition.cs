namespace Corvane.Bake.Models;

static partial class ModelCatalog
{
    static IEnumerable<ModelSource> Upriver =>
    [
        .. Enumerable.Range(1, 5).Select(size =>
            new ModelSource($"cloudBank{size}", kit => kit.CloudBank(size)) { Shade = .6f, ShadeDetail = 0, Picture = PictureKind.None }),
        .. Enumerable.Range(1, 3).Select(size =>
            new ModelSource($"cloudCover{size}", kit => kit.CloudCover(size * 2)) { Shade = .2f, ShadeDetail = 0, Picture = PictureKind.None }),
        new("riverGate", kit => kit.RiverGate(isOpen: false)) { Movements = RiverGates.Opening },
        new("riverGateOpen", kit => kit.RiverGate(isOpen: true)),
        new("lampBoat", kit => kit.LampBoat()) { Movements = [StoryProps.Floating] },
        new("lampBoatMoored", kit => kit.MooredLampBoat()) { Movements = [StoryProps.Floating], Picture = PictureKind.None },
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

    static IEnumerable<ModelSource> Paths =>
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
        // The icon with this name is a drawing, not a picture of the model.
        Find("teapot", kit => kit.Teapot()) with { Picture = PictureKind.None },
        Find("captainsCap", kit => kit.CaptainsCap()),
        Find("trumpet", kit => kit.Trumpet()),
    ];

    /// <summary>Creates an object that players can find on an expedition. It is larger than in reality, so that they notice it between bushes.</summary>
    static ModelSource Find(string name, Action<Kit> build) => new(name, kit => { using (kit.At(0, 0, 0, scale: 1.2f)) build(kit); }) { ShadeDetail = 2 };
}
