namespace Corvane;

/// <summary>A task about goods that the player gets.</summary>
public interface IItemReceiveQuestStep
{
    ItemData[] GetItems(QuestStepProgress progress);
}

/// <summary>Seasons may use the task for a whole season.</summary>
public interface ILongTermQuestStep;

/// <summary>Seasons may use the task for a day.</summary>
public interface ISeasonPassDailyQuestStep;
