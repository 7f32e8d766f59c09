namespace Corvane.Games;

/// <summary>The objects along the river of a race, in layers that <see cref="SceneryLoop"/> repeats.</summary>
static class RaceScenery
{
    const float RiverPieceLength = 694;

    /// <summary>The layers, each longer than a usual window is wide. Their lengths differ, so that the objects form new combinations.</summary>
    public static readonly Layer[] Layers =
    [
        new(6 * RiverPieceLength, [.. Enumerable.Range(-2, 6).Select(i => new Thing("raceRiver", i * RiverPieceLength, 0, Turn: -45))]),
        // Houses and trees on the upper bank
        new(3600,
            new("oceanHouse3", -670, 466, Turn: -45), new("oak1", -480, 426), new("kettleCafe3", -280, 460, Turn: -45), new("linden2", -75, 406, Turn: 40),
            new("lilyHouse3", 130, 466, Turn: -45), new("oak2", 330, 426, Turn: 90), new("bakery", 530, 456, Turn: -45), new("linden1", 730, 406),
            new("rayHouse2", 920, 466, Turn: -45), new("oak3", 1110, 406), new("market", 1320, 462, Turn: -45), new("oak1", 1530, 420, Turn: 60),
            new("jeffHouse3", 1730, 466, Turn: -45), new("linden2", 1920, 410), new("seagullTeaRoom3", 2130, 462, Turn: -45), new("oak2", 2330, 422),
            new("ivyHouse3", 2530, 466, Turn: -45), new("linden1", 2730, 408, Turn: 70)),
        // Lanterns and benches in front of them
        new(3400,
            new("lantern", -320, 360, .8f), new("bench", -180, 372, Turn: -45), new("lantern", 230, 360, .8f), new("lantern", 840, 360, .8f),
            new("bench", 1130, 372, Turn: -45), new("lantern", 1420, 360, .8f), new("lantern", 2010, 360, .8f), new("bench", 2160, 372, Turn: -45),
            new("lantern", 2600, 360, .8f)),
        // Spectators
        new(4860,
            new("lisa", -408, 352, 1.25f, -45, "wave"), new("sam", 80, 356, 1.25f, -60, "joy"), new("lily", 430, 356, 1.25f, -30, "wave"),
            new("ted", 1040, 354, 1.25f, -45, "joy"), new("meylin", 1560, 356, 1.25f, -40, "wave"), new("ray", 2080, 354, 1.25f, -50, "joy"),
            new("avani", 2640, 356, 1.25f, -45, "wave"), new("eric", 3200, 354, 1.25f, -45, "joy"), new("victoria", 3760, 356, 1.25f, -35, "wave")),
        // Plants and ducks at the lower bank
        new(3720,
            new("reeds1", -470, -394, .9f), new("flowers1", -380, -429, 1.5f), new("reeds2", 105, -394, .9f), new("duck", 530, -369, 1.1f, 30, "idle"),
            new("reeds1", 620, -394, .9f, 90), new("flowers2", 630, -484, 1.5f), new("bush", 1080, -514, 1.6f), new("reeds2", 1390, -394, .9f, 40),
            new("flowers1", 1720, -459, 1.5f), new("reeds1", 2010, -394, .9f, 10), new("duck", 2300, -372, 1.1f, -50, "idle"),
            new("bush", 2560, -500, 1.6f, 30), new("reeds2", 2790, -394, .9f, 80)),
    ];

    /// <summary>Streaks on the water, used if the graphics quality doesn't include ripples.</summary>
    public static readonly Layer Streaks = new(2790,
        new("raceStreaks", -800, 130, Turn: -45), new("raceStreaks", -470, -170, Turn: -45), new("raceStreaks", -190, 290, Turn: -45),
        new("raceStreaks", 90, -60, Turn: -45), new("raceStreaks", 420, -310, Turn: -45), new("raceStreaks", 760, 200, Turn: -45),
        new("raceStreaks", 1050, -215, Turn: -45), new("raceStreaks", 1330, 10, Turn: -45), new("raceStreaks", 1660, -280, Turn: -45));

    /// <summary>Loads all models of the scenery, so that the course can be built without waiting.</summary>
    public static Task Load() =>
        Task.WhenAll(Layers.Append(Streaks).SelectMany(layer => layer.Things).Select(thing => thing.Model).Distinct().Select(App.Assets.LoadAsync<Model>));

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
