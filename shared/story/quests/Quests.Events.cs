namespace Corvane.Modules;

// The state of quests, and the events that tasks count.
public sealed partial class Quests
{
    public enum QuestState
    {
        /// <summary>The player doesn't meet the quest's requirements.</summary>
        Unavailible = 0,
        NotStarted = 1,
        Active = 2,
        Completed = 3,
    }

    /// <summary>Actions of the player that tasks can count, in addition to the events of other modules.</summary>
    public enum QuestTrigger
    {
        OrderCompleted = 0,
        CargoportOrderCompleted = 1,
        BlastLevelCompleted = 2,
        BureauOrderCompleted = 3,
        BureauChestOpened = 4,
    }

    /// <summary>What a task counts in the game of an event: completed levels or points.</summary>
    public enum MinigameQuestTrigger
    {
        MinigameLevelComplete = 0,
        MinigameGetPoints = 1,
    }

    public readonly record struct QuestTriggerEvent(QuestTrigger trigger) : IServerEvent;
}
