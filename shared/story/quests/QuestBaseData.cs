namespace Corvane;

/// <summary>A quest: its tasks, and what completing them all gives.</summary>
public abstract class QuestBaseData : GameItemContainer<QuestStep>
{
    public ItemStack[] awards = [];

    /// <summary>The player works on the quest and has reached all its targets.</summary>
    public bool CanComplete() => false;
}
