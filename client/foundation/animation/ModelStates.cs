namespace Corvane;

/// <summary>Creates the animation states of a model from the clips in its file, such as "walk".</summary>
static class ModelStates
{
    /// <summary>The states that the game uses, with the names of suitable clips. Each state plays the first of these clips that the model has.</summary>
    static readonly (string State, string[] Movements)[] Names =
    [
        ("default", ["idle"]),
        ("work", ["work", "eat"]),
        ("working", ["work", "eat", "idle"]),
        ("done", ["jump", "idle"]),
        ("wait", ["idle"]),
    ];

    /// <summary>Returns the common states, then one state for each clip of the model. Common states without a suitable clip are empty.</summary>
    public static FBXState[] Of(Model model)
    {
        var common = Names.Select(entry => new FBXState(entry.State, [.. entry.Movements.Select(model.Clip).OfType<Clip>().Take(1)]));
        // Characters greet the player by waving.
        var greeting = new[] { model.Clip("wave") }.OfType<Clip>().Select(wave => new FBXState("greeting", wave));
        var own = model.Clips.Select(clip => new FBXState(clip.Name[(model.Name.Length + 1)..], clip));
        return [.. common.Concat(greeting).Concat(own).DistinctBy(state => state.name)];
    }
}
