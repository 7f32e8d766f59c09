namespace Corvane;

/// <summary>A scenario: a scripted scene with dialogue and camera moves. Its steps form a graph.</summary>
public class ScenarioData : GraphContainer<ScenarioStepData>, ISortingLocalization
{
    /// <summary>Whether the scenario shows black bars above and below the picture, and blocks the player's input.</summary>
    public bool letterbox;

    public int Priority => 10;
    public ISortingLocalization KeysKeeper => this;

    /// <summary>Returns the keys of the characters' texts, in the order in which they are spoken.</summary>
    public IEnumerable<string> GetSortedKeys() => TraverseNodes<ScenarioStepData>().OfType<ISortingLocalization>().SelectMany(step => step.GetSortedKeys());

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        foreach (var step in elements.OfType<ShowMessageStepData>())
            if (step.message.EmptyKey)
                result.NoLocKey(nameof(step.message), $"шага <b>{step.fileId}</b>");
        foreach (var variable in elements.OfType<IScenarioVarHolder>().SelectMany(step => step.ScenarioVars).OfType<CharacterVar>())
            if (variable.value is { } character && character.view.IsNull())
                result.NoAsset(character.assetName + ".view");
    }
}
