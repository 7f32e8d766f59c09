/*
 * Limits a quest record to one daily task, picks the class that stores its progress, and reports
 * records without a reward or without exactly one task.
 */
namespace Corvane;

/// <summary>A daily quest of a season. It consists of a single task.</summary>
public class SeasonPassDailyQuestData : QuestBaseData
{
    public override int MaxElementCount => 1;
    public override bool IsEnabled => true;
    public override bool isGeneric => true;
    /// <summary>
    /// The first element alone decides. StartPromoQuest stores the event's guid only in a
    /// MinigameQuestProgress, and the generator settings use this type to reject mini-game quests.
    /// Without elements, the base type applies.
    /// </summary>
    public override Type ProfileQuestType => elements.FirstOrDefault() is MinigameLevelCompleteStep ? typeof(MinigameQuestProgress) : base.ProfileQuestType;

    public override bool IsAllowedElementType(Type type) => typeof(ISeasonPassDailyQuestStep).IsAssignableFrom(type);

    public override TransactionInfo CreateTransactionInfo() => new(TransactionSource.SeasonPassOrderReward, itemId, extra: 0);

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        if (awards.Length == 0)
            result.LogError("Не задана награда", Validation.Flags.Default);
        if (elements.Length == 0)
            result.LogError("В квесте нет заданий", Validation.Flags.Default);
        if (elements.Length > 1)
            result.LogError("В квесте больше 1 задания", Validation.Flags.Default);
    }
}
