/*
 * Lists the models of the expeditions in four groups, each entry pairing a name with a delegate
 * that builds the shape on a kit. Many places appear in two states under two names, such as
 * riverGate and riverGateOpen, and often share one builder that takes a flag, so a change to that
 * builder affects both. Settings belong to the entry, not the builder: the lit kiln has movements,
 * the cold one has none. Entries inside WithoutPictures are wrapped as a group, while Finds passes
 * its builders through Find, which enlarges them. Each read of a property evaluates its list
 * again.
 */
namespace Corvane.Bake.Models;

static partial class ModelCatalog
{
    /// <summary>The clouds, places and buildings of the expeditions.</summary>
    static IEnumerable<ModelSource> Upriver =>
    [
        new("riverGate", kit => kit.RiverGate(isOpen: false)) { Movements = RiverGates.Opening },
        new("riverGateOpen", kit => kit.RiverGate(isOpen: true)),
        new("lampBoat", kit => kit.LampBoat()) { Movements = [StoryProps.Floating] },
        new("beacon", kit => kit.Beacon(isLit: false)),
        new("beaconLit", kit => kit.Beacon(isLit: true)),
        new("bramble", kit => kit.Bramble()),
        new("camp", kit => kit.Camp()),
        new("lunchTable", kit => kit.LunchTable()),
        new("kiln", kit => kit.Kiln(isLit: true)) { ShadeDetail = 2, Movements = [Mechanics.Rising] },
        .. WithoutPictures(
        [
            .. Enumerable.Range(1, 5).Select(size => new ModelSource($"cloudBank{size}", kit => kit.CloudBank(size)) { Shade = .6f, ShadeDetail = 0 }),
            .. Enumerable.Range(1, 3).Select(size => new ModelSource($"cloudCover{size}", kit => kit.CloudCover(size * 2)) { Shade = .2f, ShadeDetail = 0 }),
            new("lampBoatMoored", kit => kit.MooredLampBoat()) { Movements = [StoryProps.Floating] },
            new("campSite", kit => kit.CampSite()),
            new("laidTable", kit => kit.LaidTable(hasLetter: false)),
            new("laidTableLetter", kit => kit.LaidTable(hasLetter: true)),
            new("kilnCold", kit => kit.Kiln(isLit: false)) { ShadeDetail = 2 },
            new("lostProperty", kit => kit.LostProperty()) { ShadeDetail = 2 },
        ]),
    ];

    /// <summary>Bridges, ferries and stairs, before and after players repair them.</summary>
    static IEnumerable<ModelSource> Paths =>
    [
        new("brokenBridge", kit => kit.RiverBridge(isMended: false)),
        .. WithoutPictures(
        [
            new("woodenBridge", kit => kit.RiverBridge(isMended: true)),
            new("rockSlide", kit => kit.RockSlide()) { ShadeDetail = 1 },
            new("slateStairs", kit => kit.SlateStairs()) { ShadeDetail = 2 },
            new("logStairs", kit => kit.LogStairs()),
            new("ropePosts", kit => kit.BrokenRopeBridge()),
            new("ropeBridge", kit => kit.RopeBridge()),
            new("ferryPosts", kit => kit.BrokenRopeFerry()),
            new("ropeFerry", kit => kit.RopeFerry()) { ShadeDetail = 1 },
            new("sunkenStones", kit => kit.SteppingStones(isLaid: false)),
            new("steppingStones", kit => kit.SteppingStones(isLaid: true)),
        ]),
    ];

    /// <summary>Obstacles that players clear away.</summary>
    static IEnumerable<ModelSource> Obstacles => WithoutPictures(
    [
        new("driftLog", kit => kit.DriftLog()) { ShadeDetail = 1 },
        new("oldNet", kit => kit.OldNet()) { ShadeDetail = 0 },
        new("slateBlock", kit => kit.SlateBlock()),
        new("fallenPine", kit => kit.FallenPine()),
        new("glassHeap", kit => kit.GlassHeap()) { ShadeDetail = 1 },
        new("appleHeap", kit => kit.AppleHeap()) { ShadeDetail = 1 },
        new("flotsam", kit => kit.Flotsam()),
    ]);

    /// <summary>Objects that players can find.</summary>
    static IEnumerable<ModelSource> Finds =>
    [
        Find("wreckedFerry", kit => kit.HalfFerry()),
        Find("musicBox", kit => kit.MusicBox()),
        Find("snailTrack", kit => kit.SnailTrack()),
        Find("lonelyOven", kit => kit.LonelyOven()) with { Movements = [Mechanics.Rising] },
        Find("ownFootprint", kit => kit.OwnFootprint()),
        Find("spoonNest", kit => kit.SpoonNest()),
        Find("sleepingBell", kit => kit.SleepingBell()) with { Movements = [Mechanics.Snoozing] },
        Find("llamaPortrait", kit => kit.LlamaPortrait()),
        Find("skyLadder", kit => kit.SkyLadder()),
        Find("umbrella", kit => kit.Umbrella()),
        Find("boots", kit => kit.Boots()),
        // The icon with this name is a drawing, not a picture of the model.
        Find("teapot", kit => kit.Teapot()) with { Picture = PictureKind.None },
        Find("captainsCap", kit => kit.CaptainsCap()),
        Find("trumpet", kit => kit.Trumpet()),
    ];

    /// <summary>Creates an object that players can find. It is larger than in reality, so that they notice it between bushes.</summary>
    static ModelSource Find(string name, Action<Kit> build)
    {
        // Passes BuildLarge as a delegate without calling it, so the enlarging happens whenever
        // the model is built. Entries in Finds that add movements or change the picture do so
        // using a "with" expression, which copies this result: lonelyOven, for example, gains its
        // movements but keeps both the larger size and a ShadeDetail of 2.
        return new(name, BuildLarge) { ShadeDetail = 2 };

        // Captures the build argument of this call to Find, so each object gets its own wrapper,
        // and the builders themselves can keep working in their normal size.
        void BuildLarge(Kit kit)
        {
            // The scale applies to what build adds before the using block ends, so build has to
            // run inside it. With no offset, the object grows from its origin: a point .5 above it
            // ends up at .6, and one at height 0 stays on the ground.
            using (kit.At(0, 0, 0, scale: 1.2f))
                build(kit);
        }
    }
}
