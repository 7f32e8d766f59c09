namespace Corvane.Bake.Models;

static partial class ModelCatalog
{
    /// <summary>The models of the river race: its island in the bay, the plane, and everything that the plane meets.</summary>
    static IEnumerable<ModelSource> Plane =>
    [
        new("raceIsland", kit => kit.RaceIsland()),
        .. WithoutPictures(
        [
            new("racePlane", kit => kit.RacePlane()) { Movements = RaceMovements.Racing },
            // Flags are red, and golden while they count twice.
            new("raceFlag", kit => kit.RaceFlag(0xFF4A3F)) { Movements = RaceMovements.Waving },
            new("raceFlagDouble", kit => kit.RaceFlag(RaceCourse.Golden)) { Movements = RaceMovements.Waving },
            // Streaks are flat, so their shade needs no additional triangles.
            new("raceStreaks", kit => kit.RaceStreaks()) { ShadeDetail = 0 },
            // The coin after which flags count twice for a while.
            new("raceDoubler", kit => kit.RaceDoubler()) { Movements = RaceMovements.Glinting },
            new("raceGull", kit => kit.RaceGull()) { Movements = RaceMovements.Crossing },
            new("raceCloud", kit => kit.RaceCloud(isStormy: false)),
            new("raceStorm", kit => kit.RaceCloud(isStormy: true)) { Movements = RaceMovements.Thundering },
        ]),
    ];
}
