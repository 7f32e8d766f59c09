namespace Corvane.Modules;

/// <summary>The player's quests.</summary>
public sealed partial class Quests : Module<Quests>
{
    /// <summary>When each quest was last completed.</summary>
    public ItemCollection<QuestBaseData, Timestamp> completed { get; internal set; } = new();

    public bool IsCompleted(QuestBaseData quest) => completed.ContainsKey(quest);

    /// <summary>What quest steps wait for, besides the events of the modules.</summary>
    public enum QuestTrigger
    {
        OrderCompleted = 0,
        CargoportOrderCompleted = 1,
        BlastLevelCompleted = 2,
        BureauOrderCompleted = 3,
        BureauChestOpened = 4,
    }

    public readonly record struct QuestTriggerEvent(QuestTrigger trigger) : IServerEvent;

    public override void Deserialize(SerializeMode mode) => completed ??= new();
}
