namespace Corvane;

/// <summary>A large task of a season, with time until its end.</summary>
public class LongTermQuestData : QuestBaseData
{
    /// <summary>The target at the player's level when the quest starts.</summary>
    public LevelDependency levels;

    public override int MaxElementCount => 1;
    public override bool IsEnabled => true;
    public override bool awardRequiresStorypoints => false;

    public override bool IsAllowedElementType(Type type) => typeof(ILongTermQuestStep).IsAssignableFrom(type);

    public override TransactionInfo CreateTransactionInfo() => new(TransactionSource.SeasonPassOrderReward, itemId, extra: 1);
}
