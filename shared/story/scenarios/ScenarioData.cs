namespace Corvane;

/// <summary>The script of a scene: a graph of steps that the client plays.</summary>
public class ScenarioData : GraphContainer<ScenarioStepData>, ISortingLocalization
{
    /// <summary>Played as a cut-scene, between bars and without input.</summary>
    public bool letterbox;

    public int Priority => 10;
    public ISortingLocalization KeysKeeper => this;

    /// <summary>In the order in which it is spoken.</summary>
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
