namespace Corvane.Games;

/// <summary>The landscape of a race: the river, the rows of corks that separate its lanes, and the scenery along its banks.</summary>
public sealed class RaceLandscape(RaceCourse course) : Component
{
    readonly List<SceneryLoop> _layers = [];
    readonly List<SceneObject> _corks = [];

    /// <summary>Creates all objects. Must be called once, before the race starts.</summary>
    public async Task Build()
    {
        var water = Own(new Material(Shader.Water));
        water.SetKeyword("FOAM", true);
        // At the lowest graphics quality, there are neither shadows nor ripples on the water. Streaks then make the plane's speed visible.
        foreach (var pattern in Quality.IsShadow ? RaceScenery.Layers : [.. RaceScenery.Layers, RaceScenery.Streaks])
        {
            var layer = SceneryLoop.Extend(pattern, KitCanvas.Width);
            var models = await Task.WhenAll(layer.Things.Select(thing => thing.Create(course)));
            if (IsDestroyed)
                return;
            foreach (var model in models)
                Place(model, water);
            _layers.Add(new(course, layer, models));
        }
        // Moves the objects to where the camera sees them.
        course.ScrollPosition = 0;
    }

    /// <summary>Moves objects that have left the screen on the left to the right, so that they appear again.</summary>
    /// <param name="middle">The position along the course in the middle of the screen.</param>
    public void MoveTo(float middle)
    {
        foreach (var layer in _layers)
            layer.MoveTo(middle);
    }

    /// <summary>Sinks the corks that separate the lanes, until they are one world unit lower.</summary>
    public void HideLanes() => this.Animate(0, -1, .5f, height =>
    {
        foreach (var corks in _corks)
            corks.Position = new(0, height, 0);
    }, Ease.InQuad);

    /// <summary>Adds an object to the landscape. Only the pieces of the river have water and corks.</summary>
    void Place(SceneObject model, Material water)
    {
        Object.AddChild(model);
        model.Find("raceRiver/water")?.Get<MeshRenderer>()?.Material = water;
        if (model.Find("raceRiver/corks") is { } corks)
            _corks.Add(corks);
    }
}
