namespace Corvane.Games;

/// <summary>One layer of objects along the river of a race. Objects that the plane has passed appear again at the right.</summary>
sealed class RaceScenery(RaceCourse course, RaceScenery.Layer layer, SceneObject[] models)
{
    /// <summary>How far an object extends beyond its position, in UI units.</summary>
    const float Reach = 420;

    const float River = 694;

    /// <summary>The layers of the scenery, each longer than a usual window is wide. Their lengths differ, so that the objects form new combinations.</summary>
    public static readonly Layer[] Layers =
    [
        new(River * 6, [.. Enumerable.Range(0, 6).Select(i => new Thing("raceRiver", (i - 2) * River, 0, Turn: -45))]),
        new(
            400 * 9,
            new("oceanHouse3", -670, 466, Turn: -45), new("oak1", -480, 426), new("kettleCafe3", -280, 460, Turn: -45), new("linden2", -75, 406, Turn: 40),
            new("lilyHouse3", 130, 466, Turn: -45), new("oak2", 330, 426, Turn: 90), new("bakery", 530, 456, Turn: -45), new("linden1", 730, 406),
            new("rayHouse2", 920, 466, Turn: -45), new("oak3", 1110, 406), new("market", 1320, 462, Turn: -45), new("oak1", 1530, 420, Turn: 60),
            new("jeffHouse3", 1730, 466, Turn: -45), new("linden2", 1920, 410), new("seagullTeaRoom3", 2130, 462, Turn: -45), new("oak2", 2330, 422),
            new("ivyHouse3", 2530, 466, Turn: -45), new("linden1", 2730, 408, Turn: 70)),
        new(
            1700 * 2,
            new("lantern", -320, 360, .8f), new("bench", -180, 372, Turn: -45), new("lantern", 230, 360, .8f), new("lantern", 840, 360, .8f),
            new("bench", 1130, 372, Turn: -45), new("lantern", 1420, 360, .8f), new("lantern", 2010, 360, .8f), new("bench", 2160, 372, Turn: -45),
            new("lantern", 2600, 360, .8f)),
        new(
            540 * 9,
            new("lisa", -408, 352, 1.25f, -45, "wave"), new("sam", 80, 356, 1.25f, -60, "joy"), new("lily", 430, 356, 1.25f, -30, "wave"),
            new("ted", 1040, 354, 1.25f, -45, "joy"), new("meylin", 1560, 356, 1.25f, -40, "wave"), new("ray", 2080, 354, 1.25f, -50, "joy"),
            new("avani", 2640, 356, 1.25f, -45, "wave"), new("eric", 3200, 354, 1.25f, -45, "joy"), new("victoria", 3760, 356, 1.25f, -35, "wave")),
        new(
            620 * 6,
            new("reeds1", -470, -394, .9f), new("flowers1", -380, -429, 1.5f), new("reeds2", 105, -394, .9f), new("duck", 530, -369, 1.1f, 30, "idle"),
            new("reeds1", 620, -394, .9f, 90), new("flowers2", 630, -484, 1.5f), new("bush", 1080, -514, 1.6f), new("reeds2", 1390, -394, .9f, 40),
            new("flowers1", 1720, -459, 1.5f), new("reeds1", 2010, -394, .9f, 10), new("duck", 2300, -372, 1.1f, -50, "idle"),
            new("bush", 2560, -500, 1.6f, 30), new("reeds2", 2790, -394, .9f, 80)),
    ];

    /// <summary>Streaks on the water, used if the graphics quality doesn't include ripples.</summary>
    public static readonly Layer Streaks = new(
        310 * 9,
        new("raceStreaks", -800, 130, Turn: -45), new("raceStreaks", -470, -170, Turn: -45), new("raceStreaks", -190, 290, Turn: -45),
        new("raceStreaks", 90, -60, Turn: -45), new("raceStreaks", 420, -310, Turn: -45), new("raceStreaks", 760, 200, Turn: -45),
        new("raceStreaks", 1050, -215, Turn: -45), new("raceStreaks", 1330, 10, Turn: -45), new("raceStreaks", 1660, -280, Turn: -45));

    /// <summary>The length of the longest layer, in UI units. After that distance, each object has been visible once.</summary>
    public static float Longest => Layers.Max(layer => layer.Length);

    /// <summary>Loads all models of the scenery, so that the course can be built without waiting.</summary>
    public static Task Load() =>
        Task.WhenAll(Layers.Append(Streaks).SelectMany(layer => layer.Things).Select(thing => thing.Model).Distinct().Select(App.Assets.LoadAsync<Model>));

    readonly float[] _positions = [.. layer.Things.Select(thing => thing.X)];
    int _first;

    /// <summary>Moves objects that have left the view on the left to the right end of the layer, so that they appear again.</summary>
    /// <param name="middle">The centre of the view, on the course.</param>
    public void MoveTo(float middle)
    {
        while (_positions[_first] < middle - KitCanvas.Width / 2 - Reach)
        {
            _positions[_first] += layer.Length;
            models[_first].Position = course.At(new(_positions[_first], layer.Things[_first].Y));
            _first = (_first + 1) % _positions.Length;
        }
    }

    /// <param name="Length">The distance after which the layer repeats, in UI units.</param>
    /// <param name="Things">The objects, from left to right.</param>
    public sealed record Layer(float Length, params Thing[] Things)
    {
        /// <summary>Repeats the layer until it is so long that objects reappear outside the view, even in a very wide window.</summary>
        /// <param name="view">The width of the view, in UI units.</param>
        public Layer Fill(float view)
        {
            int count = Math.Max(1, (int)MathF.Ceiling((view + 2 * Reach) / Length));
            // The copies are on the left, where the view of a wide window begins.
            var things = Enumerable.Range(1 - count, count).SelectMany(i => Things.Select(thing => thing with { X = thing.X + i * Length }));
            return new(count * Length, [.. things]);
        }
    }

    /// <param name="X">The position along the course.</param>
    /// <param name="Y">The height on the course.</param>
    /// <param name="Size">The scale of the model. 1 is its original size.</param>
    /// <param name="Turn">The rotation around the vertical axis, in degrees.</param>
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
            // The animation starts at a moment that depends on the position, so that neighbours don't move in step. Any factor works with which their
            // positions have different fractional parts.
            if (Movement != null && App.Assets.Get<Model>(Model).Clip(Movement) is { } clip)
                model.Add(new ClipPlayer()).Add(clip).Time = clip.Seconds * (X * .37f % 1);
            return model;
        }
    }
}
