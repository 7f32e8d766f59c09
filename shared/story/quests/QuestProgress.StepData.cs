namespace Corvane;

// Data that some quests choose for their tasks when they start. Profiles store it with the tasks' progress, in QuestStepProgress.xtra.
public partial class QuestProgress
{
    /// <summary>A target that is set when the quest starts and replaces the configured one.</summary>
    /// <remarks>Subclasses inherit the attribute, so profiles can store them, too.</remarks>
    [SharedSerializable(SharedSerializableMode.Public)]
    public class BaseQuestStepData
    {
        public float value;
    }

    /// <summary>The target number and the items of a task. They are chosen when the quest starts, and replace the configured ones.</summary>
    public class ItemQuestStepData : BaseQuestStepData
    {
        public ItemData[] anyItem = [];
    }
}
