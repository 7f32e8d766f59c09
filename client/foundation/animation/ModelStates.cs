namespace Corvane;

/// <summary>Creates the animation states of a model from the movements in its file, such as "walk".</summary>
static class ModelStates
{
    /// <summary>The states that the game uses, with the movements that suit them. The first movement that the model has is used.</summary>
    static readonly (string State, string[] Movements)[] Names =
    [
        ("default", ["idle"]),
        ("work", ["work", "eat"]),
        ("working", ["work", "eat", "idle"]),
        ("done", ["jump", "idle"]),
        ("wait", ["idle"]),
    ];

    /// <summary>Returns the common states, then one state for each movement of the model. Common states without a suitable movement have no clips.</summary>
    public static FBXState[] Of(Model model)
    {
        var common = Names.Select(entry => new FBXState(entry.State, [.. entry.Movements.Select(model.Clip).OfType<Clip>().Take(1)]));
        // Characters greet the player by waving.
        var greeting = new[] { model.Clip("wave") }.OfType<Clip>().Select(wave => new FBXState("greeting", wave));
        var own = model.Clips.Select(clip => new FBXState(clip.Name[(model.Name.Length + 1)..], clip));
        return [.. common.Concat(greeting).Concat(own).DistinctBy(state => state.name)];
    }
}
