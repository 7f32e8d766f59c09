namespace Corvane;

/// <summary>Gives the movements of a model the names by which the game asks for them.</summary>
static class ModelStates
{
    /// <summary>The first movement counts that the model has.</summary>
    static readonly (string State, string[] Movements)[] Names =
    [
        ("default", ["idle"]),
        ("work", ["work", "eat"]),
        ("working", ["work", "eat", "idle"]),
        ("done", ["jump", "idle"]),
        ("wait", ["idle"]),
    ];

    /// <summary>The common states first, then every movement under its own name. A model that has nothing to show for a common state stands still in it.</summary>
    public static FBXState[] Of(Model model)
    {
        var common = Names.Select(entry => new FBXState(entry.State, [.. entry.Movements.Select(model.Clip).OfType<Clip>().Take(1)]));
        // People greet by waving.
        var greeting = new[] { model.Clip("wave") }.OfType<Clip>().Select(wave => new FBXState("greeting", wave));
        var own = model.Clips.Select(clip => new FBXState(clip.Name[(model.Name.Length + 1)..], clip));
        return [.. common.Concat(greeting).Concat(own).DistinctBy(state => state.name)];
    }
}
