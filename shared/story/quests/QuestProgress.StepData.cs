namespace Corvane;

// Targets that replace the configured ones of a task. They are chosen when the quest starts: for example, a season asks each player for different products.
// QuestStepProgress.xtra contains them. Each task reads them as one of these classes, so they must have been stored as the same class.
public partial class QuestProgress
{
    /// <summary>The target of most tasks: a number.</summary>
    [SharedSerializable(SharedSerializableMode.Public)] // Also applies to the derived class.
    public class BaseQuestStepData
    {
        /// <summary>The number that the player must reach, for example the number of orders to complete.</summary>
        public float value;
    }

    /// <summary>The target of a <see cref="CollectRecipeStep"/>: the products to collect, and their number.</summary>
    public class ItemQuestStepData : BaseQuestStepData
    {
        /// <summary>The products that count. The player can collect any of them.</summary>
        public ItemData[] anyItem = [];
    }
}
