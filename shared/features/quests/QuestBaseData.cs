namespace Corvane;

/// <summary>A quest: its tasks, and what completing them all gives.</summary>
public abstract class QuestBaseData : GameItemContainer<QuestStep>
{
    public ItemStack[] awards = [];
}
