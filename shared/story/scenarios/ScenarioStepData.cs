namespace Corvane;

/// <summary>The base class of the steps of a scenario. A step starts when all its parents are completed.</summary>
public abstract class ScenarioStepData : NodeComponent<ScenarioStepData>
{
    /// <summary>Whether developers can preview the step with the current profile.</summary>
    public virtual bool canTest => true;

    /// <summary>Returns a copy of the step that starts after the given steps, instead of its own parents.</summary>
    public ScenarioStepData CopyAfter(params ScenarioStepData[] earlier)
    {
        var copy = (ScenarioStepData)MemberwiseClone();
        copy.parents = earlier;
        return copy;
    }

    /// <summary>Formats a text for the graph editor: returns it in bold, or a question mark if it is missing.</summary>
    protected static string Bold(object? text) => $"<b>{(string.IsNullOrEmpty(text?.ToString()) ? EMPTY_MARK : text)}</b>";
}
