namespace Corvane.Gallery;

/// <summary>People breathe, animals look about and mills turn.</summary>
static class Life
{
    /// <summary>Builds a model, and under a crop its field.</summary>
    public static async Task<SceneObject> Build(string name)
    {
        var model = await App.Assets.BuildAsync(name);
        if (name[..^1].EndsWith("Field"))
            await App.Assets.BuildAsync("field", model);
        return model;
    }

    /// <param name="model">As the asset store built it.</param>
    /// <param name="number">Differs from neighbour to neighbour, so that they don't move as one.</param>
    public static void Begin(SceneObject model, int number)
    {
        var source = App.Assets.Get<Model>(model.Name);
        // Who can walk has a rest; houses smoke.
        if (source.Clip(source.Clip("work") != null && source.Clip("walk") == null ? "work" : "idle") is { } clip)
            model.Add(new ClipPlayer()).Add(clip).Time = clip.Seconds * (number * .37f % 1);
    }
}
