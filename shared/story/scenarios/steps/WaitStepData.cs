namespace Corvane;

/// <summary>Lets a moment pass, or the player go on.</summary>
public class WaitStepData : ScenarioStepData
{
    public WaitStepType type;

    /// <summary>In seconds.</summary>
    public float duration;

    public override string editorDescription => type == WaitStepType.Duration ? $"Wait for {Bold(duration)} sec" : $"Wait {type}";
}

public enum WaitStepType
{
    Duration = 0,
    AnyTap = 1,

    /// <summary>Until the player has closed the top screen.</summary>
    ScreenClose = 2,
}
