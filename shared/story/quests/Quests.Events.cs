namespace Corvane.Modules;

// What quests are told, and how they stand.
public sealed partial class Quests
{
    public enum QuestState
    {
        /// <summary>The player may not have it yet.</summary>
        Unavailible = 0,
        NotStarted = 1,
        Active = 2,
        Completed = 3,
    }

    /// <summary>What quest steps wait for, besides the events of the modules.</summary>
    public enum QuestTrigger
    {
        OrderCompleted = 0,
        CargoportOrderCompleted = 1,
        BlastLevelCompleted = 2,
        BureauOrderCompleted = 3,
        BureauChestOpened = 4,
    }

    /// <summary>What counts in the games of events.</summary>
    public enum MinigameQuestTrigger
    {
        MinigameLevelComplete = 0,
        MinigameGetPoints = 1,
    }

    public readonly record struct QuestTriggerEvent(QuestTrigger trigger) : IServerEvent;
}
