namespace Corvane;

/// <summary>An action against the clock. What it asks for, and how long there is, is drawn when it opens.</summary>
public class TimepressTaleActionData : TaleActionData
{
    /// <inheritdoc cref="TaleActionData.RewardAmount"/>
    public int taleRewardItemAmount;

    public ScenarioData? startScenario;

    /// <summary>How much work it is.</summary>
    public int complexity;

    public TimepressActionGenerator.Difficulty generatorDifficulty;

    public override int RewardAmount => taleRewardItemAmount;
}

/// <summary>Offered shortly before the end to players who would miss the last reward. They may do it several times within its time.</summary>
public class LastChanceTaleActionData : TimepressTaleActionData
{
    public Duration duration;

    public override bool IsRoot => false;
}
