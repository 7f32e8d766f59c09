namespace Corvane;

/// <summary>Waits for some time, for a click, or until the player has closed the top screen.</summary>
public class WaitStepData : ScenarioStepData
{
    public WaitStepType type;

    /// <summary>How long to wait, in seconds. Only used with <see cref="WaitStepType.Duration"/>.</summary>
    public float duration;

    public override string editorDescription => type == WaitStepType.Duration ? $"Wait for {Bold(duration)} sec" : $"Wait {type}";
}

public enum WaitStepType
{
    Duration = 0,
    AnyTap = 1,

    /// <summary>Waits until the player has closed the top screen.</summary>
    ScreenClose = 2,
}
