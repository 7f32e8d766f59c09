namespace Corvane;

/// <summary>Implemented by tasks for which the player must obtain items.</summary>
public interface IItemReceiveQuestStep
{
    ItemData[] GetItems(QuestStepProgress progress);
}

/// <summary>Marks tasks that can be used in the long-term quests of a season.</summary>
public interface ILongTermQuestStep;

/// <summary>Marks tasks that can be used in the daily quests of a season.</summary>
public interface ISeasonPassDailyQuestStep;
