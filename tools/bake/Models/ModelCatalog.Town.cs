/*
 * Supplies the town's buildings, islands and street furniture to `All`. Buildings with levels go
 * through `Levels`, which numbers the names and passes the level to the builder, and then mostly
 * through `Opens`, which sets the door movement. `Homes` combines both for houses, which differ
 * only in their `HouseLook`. Models without levels are created directly, with their own movements
 * where they have any.
 */
namespace Corvane.Bake.Models;

static partial class ModelCatalog
{
    /// <summary>
    /// In `level =&gt; kit =&gt; …`, the outer lambda runs once per level when the list is created,
    /// and the inner one when the model is built. Conditions on the level choose the look:
    /// `harbourSchool1` passes 3.9, one as the third value and a tower of 1.9; level 2 passes 4.5
    /// and two with the same tower; level 3 only raises the tower to 2.6. The observatory sets the
    /// dome's movement instead of going through `Opens`, which would replace it with the door.
    /// </summary>
    static IEnumerable<ModelSource> Town =>
    [
        new("cityHall", kit => kit.Hall(CityHall)) { Movements = Door },
        new("cityHallFestival", kit => kit.Hall(CityHall with { IsFestive = true, Roof = Palette.Rose, Trim = Palette.Wheat })) { Movements = Door },
        new("academy", kit => kit.Hall(new(5, 3.6f, 2, 0xE9C39B, 0x2F8C86, Palette.White) { Emblem = Emblems.Book })) { Movements = Door },
        new("bureau", kit => kit.Hall(new(5, 3.6f, 2, 0xF2D2C2, Palette.Plum, 0x8A4F9E) { Emblem = Emblems.Compasses })) { Movements = Door },
        .. Levels("harbourSchool", 3, level => kit => kit.Hall(new(level == 1 ? 3.9f : 4.5f, 2.9f, level >= 2 ? 2 : 1, 0xF7E3BE, 0x3F7FB5, Palette.White)
        {
            Tower = level == 3 ? 2.6f : 1.9f, Emblem = Emblems.Book
        })).Select(Opens),
        .. Levels("shadowTheatre", 3, level => kit => kit.Hall(new(5.2f, 3.6f, level >= 2 ? 2 : 1, 0xD9B0D0, 0x7D3F7A, Palette.Wheat)
        {
            Tower = level == 3 ? 2.4f : 1.6f, TowerX = -1.6f, Emblem = Emblems.Masks, IsFestive = level == 3,
        })).Select(Opens),
        .. Levels("observatory", 3, level => kit => kit.Observatory(level)).Select(observatory => observatory with { Movements = [Mechanics.Dome] }),
        .. Levels("winterGarden", 3, level => kit => kit.Glasshouse(level)).Select(Opens),
        .. Levels("kettleCafe", 3, level => kit => kit.Shop(new(Palette.Blue, 0x3B7FC0, Emblems.Kettle)
        {
            Level = level, Goods = Small(Emblems.Teacup), Wares = cup => cup.CafeTable(0x3B7FC0), IsCafe = true
        })).Select(Opens),
        .. Levels("seagullTeaRoom", 3, level => kit => kit.Shop(new(0x63B7C9, Palette.Teal, Emblems.Teacup)
        {
            Level = level, Goods = Small(Emblems.Teacup), Wares = cup => cup.CafeTable(Palette.Teal), HasGable = true, IsCafe = true
        })).Select(Opens),
        .. Homes("farmHouse", 3, new(Palette.Terracotta, Palette.Teal) { HasWatcher = true }),
        .. Homes("lilyHouse", 3, new(Palette.Rose, Palette.Denim)),
        .. Homes("rayHouse", 4, new(Palette.Sky, Palette.Red)),
        .. Homes("victoriaHouse", 3, new(0x4FA58E, Palette.Honey)),
        .. Homes("ericHouse", 3, new(0x3F6FA8, Palette.White) { Walls = 0xF3E9DA }),
        .. Homes("williamHouse", 3, new(Palette.Plum, Palette.Wheat)),
        .. Homes("avaniHouse", 3, new(Palette.Honey, 0x4F9E58)),
        .. Homes("jeffHouse", 3, new(0xE97C9B, 0x3E8E86)),
        .. Homes("ivyHouse", 3, new(0x6DA84B, Palette.White) { IsOvergrown = true }),
        .. Homes("oceanHouse", 3, new(Palette.Blue, Palette.Wheat) { Walls = 0xE6F3F2 }),
        .. Homes("farmHouseHoney", 3, new(Palette.Wheat, 0xB5652E) { Walls = 0xFCE7B2, HasWatcher = true }),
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
        new("newsBoard", kit => kit.NewsBoard(isEmpty: false)),
        new("newsBoardEmpty", kit => kit.NewsBoard(isEmpty: true)),
        new("saltIsland", kit => kit.Island(Wares.Salt)),
        new("cocoaIsland", kit => kit.Island(cocoa => Wares.Pods(cocoa, 0xC9702F))),
        new("vanillaIsland", kit => kit.Island(vanilla => vanilla.Flowers(12, .45f))),
        new("starfishIsland", kit => kit.Island(Wares.Starfish)),
        new("eventIsland", kit => kit.QuietIsland()),
        new("barnSunrise", kit => kit.Barn(0xE8943A, 0x8A4F6E)) { Movements = [Mechanics.BarnDoors] },
        new("doghouseRoyal", kit => kit.Doghouse(Palette.Purple, 0xFCE7B2)),
    ];

    /// <summary>
    /// Copies the look for each level, so `Homes("rayHouse", 4, …)` gives `rayHouse1` to
    /// `rayHouse4` with levels 1 to 4 and the same colours. The order of the two `Select` calls
    /// matters: `Opens` replaces the movements, so the watcher's must be added afterwards or they
    /// would be lost. With a watcher, its movements come first and the door's last.
    /// </summary>
    static IEnumerable<ModelSource> Homes(string name, int count, HouseLook look) =>
        Levels(name, count, level => kit => kit.House(look with { Level = level }))
            .Select(Opens)
            .Select(house => look.HasWatcher ? house with { Movements = [.. Mechanics.Watching, .. house.Movements] } : house);

    /// <summary>
    /// Both city halls start from this look. The festival version overrides `IsFestive`, `Roof` and
    /// `Trim`, so a new size or tower height here changes both, but a new roof or trim colour
    /// changes only the ordinary one.
    /// </summary>
    static HallLook CityHall => new(6.6f, 3.9f, 2, Palette.Cream, 0xD9603A, Palette.Teal) { Tower = 2.4f };
}
