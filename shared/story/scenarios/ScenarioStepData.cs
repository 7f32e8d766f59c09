namespace Corvane;

/// <summary>One step of a scene. It begins when all its parents are done.</summary>
public abstract class ScenarioStepData : NodeComponent<ScenarioStepData>
{
    /// <summary>Designers may try the step on the player's profile as it is.</summary>
    public virtual bool canTest => true;

    /// <summary>The same step elsewhere, where it waits for others.</summary>
    public ScenarioStepData CopyAfter(params ScenarioStepData[] earlier)
    {
        var copy = (ScenarioStepData)MemberwiseClone();
        copy.parents = earlier;
        return copy;
    }

    /// <summary>For the graph editor; what is missing shows as a question mark.</summary>
    protected static string Bold(object? text) => $"<b>{(string.IsNullOrEmpty(text?.ToString()) ? EMPTY_MARK : text)}</b>";
}
