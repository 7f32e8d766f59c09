namespace Corvane;

// The targets of tasks that a quest chooses when it starts. They replace the configured ones. For example, a season asks each player for different products.
// Profiles store them in QuestStepProgress.xtra, but without their class. So the quest must choose the class that the task reads later.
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
