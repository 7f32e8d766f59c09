namespace Corvane;

/// <summary>A timed action of a tale. Its cost and its time limit are chosen when the action becomes available.</summary>
public class TimepressTaleActionData : TaleActionData
{
    /// <inheritdoc cref="TaleActionData.RewardAmount"/>
    public int taleRewardItemAmount;

    public ScenarioData? startScenario;

    /// <summary>The effort that the action requires. The higher it is, the more items the action costs.</summary>
    public int complexity;

    public TimepressActionGenerator.Difficulty generatorDifficulty;

    public override int RewardAmount => taleRewardItemAmount;
}

/// <summary>An action near the end of a tale for players who would miss the last chest. It can be done several times before its deadline.</summary>
public class LastChanceTaleActionData : TimepressTaleActionData
{
    public Duration duration;

    public override bool IsRoot => false;
}
