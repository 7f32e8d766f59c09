namespace Corvane.Bake.Models;

static partial class ModelCatalog
{
    static IEnumerable<ModelSource> Plane =>
    [
        new("raceIsland", kit => kit.RaceIsland()),
        new("racePlane", kit => kit.RacePlane()) { Movements = RaceMovements.Racing, Picture = PictureKind.None },
        new("raceFlag", kit => kit.RaceFlag(0xFF4A3F)) { Movements = RaceMovements.Waving, Picture = PictureKind.None },
        new("raceFlagDouble", kit => kit.RaceFlag(0xFFC21F)) { Movements = RaceMovements.Waving, Picture = PictureKind.None },
        new("raceStreaks", kit => kit.RaceStreaks()) { ShadeDetail = 0, Picture = PictureKind.None },
        new("raceDoubler", kit => kit.RaceDoubler()) { Movements = RaceMovements.Glinting, Picture = PictureKind.None },
        new("raceGull", kit => kit.RaceGull()) { Movements = RaceMovements.Crossing, Picture = PictureKind.None },
        new("raceCloud", kit => kit.RaceCloud(isStormy: false)) { Picture = PictureKind.None },
        new("raceStorm", kit => kit.RaceCloud(isStormy: true)) { Movements = RaceMovements.Thundering, Picture = PictureKind.None },
    ];
}
