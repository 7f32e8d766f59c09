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

/// <summary>An additional action for players who otherwise couldn't get the last chest of the tale. It can be repeated until its deadline.</summary>
public class LastChanceTaleActionData : TimepressTaleActionData
{
    public Duration duration;

    public override bool IsRoot => false;
}
