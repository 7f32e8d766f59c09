namespace Corvane;

/// <summary>A small task of a season.</summary>
public class SeasonPassDailyQuestData : QuestBaseData;
