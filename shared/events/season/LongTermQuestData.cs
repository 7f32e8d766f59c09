namespace Corvane;

/// <summary>A long-term quest of a season. The player can complete it until the season ends.</summary>
public class LongTermQuestData : QuestBaseData
{
    /// <summary>The quest's target by player level. The player's level at the start of the quest counts.</summary>
    public LevelDependency levels;

    public override int MaxElementCount => 1;
    public override bool IsEnabled => true;
    public override bool awardRequiresStorypoints => false;

    public override bool IsAllowedElementType(Type type) => typeof(ILongTermQuestStep).IsAssignableFrom(type);

    public override TransactionInfo CreateTransactionInfo() => new(TransactionSource.SeasonPassOrderReward, itemId, extra: 1);
}
