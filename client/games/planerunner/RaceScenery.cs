namespace Corvane.Games;

/// <summary>The objects along the river of a race, in layers that <see cref="SceneryLoop"/> repeats. The signs with numbers are <c>RaceFlags</c>.</summary>
/// <remarks>Positions are in UI units: x runs to the right from the start of the race, y up from the middle lane.</remarks>
static class RaceScenery
{
    const float RiverPieceLength = 694;

    /// <summary>The layers, each longer than a usual window is wide. Their lengths differ, so that the objects form new combinations.</summary>
    public static readonly Layer[] Layers =
    [
        // The river itself. It begins two pieces to the left of the start, so that it also fills wide windows.
        new(6 * RiverPieceLength, [.. Enumerable.Range(-2, 6).Select(i => Facing("raceRiver", i * RiverPieceLength, 0))]),
        // Houses and trees on the upper bank
        new(3600,
            Facing("oceanHouse3", -670, 466), new("oak1", -480, 426), Facing("kettleCafe3", -280, 460), new("linden2", -75, 406, Turn: 40),
            Facing("lilyHouse3", 130, 466), new("oak2", 330, 426, Turn: 90), Facing("bakery", 530, 456), new("linden1", 730, 406),
            Facing("rayHouse2", 920, 466), new("oak3", 1110, 406), Facing("market", 1320, 462), new("oak1", 1530, 420, Turn: 60),
            Facing("jeffHouse3", 1730, 466), new("linden2", 1920, 410), Facing("seagullTeaRoom3", 2130, 462), new("oak2", 2330, 422),
            Facing("ivyHouse3", 2530, 466), new("linden1", 2730, 408, Turn: 70)),
        // Lanterns and benches in front of them
        new(3400, Lantern(-320), Bench(-180), Lantern(230), Lantern(840), Bench(1130), Lantern(1420), Lantern(2010), Bench(2160), Lantern(2600)),
        new(4860,
            Spectator("lisa", -408, 352, -45, "wave"), Spectator("sam", 80, 356, -60, "joy"), Spectator("lily", 430, 356, -30, "wave"),
            Spectator("ted", 1040, 354, -45, "joy"), Spectator("meylin", 1560, 356, -40, "wave"), Spectator("ray", 2080, 354, -50, "joy"),
            Spectator("avani", 2640, 356, -45, "wave"), Spectator("eric", 3200, 354, -45, "joy"), Spectator("victoria", 3760, 356, -35, "wave")),
        // Plants and ducks at the lower bank
        new(3720,
            new("reeds1", -470, -394, .9f), new("flowers1", -380, -429, 1.5f), new("reeds2", 105, -394, .9f), new("duck", 530, -369, 1.1f, 30, "idle"),
            new("reeds1", 620, -394, .9f, 90), new("flowers2", 630, -484, 1.5f), new("bush", 1080, -514, 1.6f), new("reeds2", 1390, -394, .9f, 40),
            new("flowers1", 1720, -459, 1.5f), new("reeds1", 2010, -394, .9f, 10), new("duck", 2300, -372, 1.1f, -50, "idle"),
            new("bush", 2560, -500, 1.6f, 30), new("reeds2", 2790, -394, .9f, 80)),
    ];

    /// <summary>Streaks on the water, used if the graphics quality doesn't include ripples.</summary>
    public static readonly Layer Streaks = new(2790,
        Streak(-800, 130), Streak(-470, -170), Streak(-190, 290), Streak(90, -60), Streak(420, -310),
        Streak(760, 200), Streak(1050, -215), Streak(1330, 10), Streak(1660, -280));

    /// <summary>Loads all models of the scenery, so that the course can be built without waiting.</summary>
    public static Task Load() =>
        Task.WhenAll(Layers.Append(Streaks).SelectMany(layer => layer.Things).Select(thing => thing.Model).Distinct().Select(App.Assets.LoadAsync<Model>));

    static Thing Facing(string name, float x, float y) => new(name, x, y, Turn: -45);

    static Thing Lantern(float x) => new("lantern", x, 360, .8f);
    static Thing Bench(float x) => Facing("bench", x, 372);
    static Thing Spectator(string name, float x, float y, float turn, string movement) => new(name, x, y, 1.25f, turn, movement);
    static Thing Streak(float x, float y) => Facing("raceStreaks", x, y);

    /// <param name="Length">The distance after which the layer repeats, in UI units.</param>
    /// <param name="Things">The objects, from left to right.</param>
    public sealed record Layer(float Length, params Thing[] Things);

    /// <summary>An object at a position on the course.</summary>
    /// <param name="Turn">The rotation around the vertical axis, in degrees. At -45, the front of the model faces the viewer.</param>
    /// <param name="Movement">The name of the animation that the object repeats, or null.</param>
    public sealed record Thing(string Model, float X, float Y, float Size = 1, float Turn = 0, string? Movement = null)
    {
        /// <summary>Creates the object at its position. The caller must add it to the course.</summary>
        public async Task<SceneObject> Create(RaceCourse course)
        {
            var model = await App.Assets.BuildAsync(Model);
            model.Position = course.At(new(X, Y));
            model.Rotation = Rotation.FromDegrees(0, Turn, 0);
            model.Scale = new(Size);
            // The animation starts at a moment that depends on the position, so that neighbours don't move in step.
            if (Movement != null && App.Assets.Get<Model>(Model).Clip(Movement) is { } clip)
                model.Add(new ClipPlayer()).Add(clip).Time = clip.Seconds * (X * .37f % 1);
            return model;
        }
    }
}
