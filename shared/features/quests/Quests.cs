namespace Corvane.Modules;

/// <summary>The player's quests.</summary>
public sealed partial class Quests : Module<Quests>
{
    /// <summary>When each quest was last completed.</summary>
    public ItemCollection<QuestBaseData, Timestamp> completed { get; internal set; } = new();

    public bool IsCompleted(QuestBaseData quest) => completed.ContainsKey(quest);

    public override void Deserialize(SerializeMode mode) => completed ??= new();
}
