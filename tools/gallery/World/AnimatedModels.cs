namespace Corvane.Gallery;

/// <summary>Builds models with their usual movements: people breathe, animals look around, and mills turn.</summary>
static class AnimatedModels
{
    /// <summary>Builds a model. If it is a crop, adds the field below it.</summary>
    public static async Task<SceneObject> Build(string name)
    {
        var model = await App.Assets.BuildAsync(name);
        if (name[..^1].EndsWith("Field"))
            await App.Assets.BuildAsync("field", model);
        return model;
    }

    /// <summary>Starts the usual movement of a model.</summary>
    /// <param name="model">The model, as built by <see cref="Build"/>.</param>
    /// <param name="number">Any number that differs between neighbours. It shifts the start of the movement, so that they don't move in step.</param>
    public static void StartMovement(SceneObject model, int number)
    {
        var source = App.Assets.Get<Model>(model.Name);
        // Buildings with the movement "work" always work. People also have it, but they stay idle.
        if (source.Clip(source.Clip("work") != null && source.Clip("walk") == null ? "work" : "idle") is { } clip)
            model.Add(new ClipPlayer()).Add(clip).Time = clip.Seconds * (number * .37f % 1);
    }
}
