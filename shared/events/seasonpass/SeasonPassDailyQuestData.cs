namespace Corvane;

/// <summary>A small task of a season.</summary>
public class SeasonPassDailyQuestData : QuestBaseData
{
    public override Type ProfileQuestType => elements.FirstOrDefault() is MinigameLevelCompleteStep ? typeof(MinigameQuestProgress) : base.ProfileQuestType;
}
