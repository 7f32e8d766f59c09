namespace Corvane;

public struct LevelData
{
    /// <summary>The experience needed to get from the previous level to this one.</summary>
    public int needExp;

    public ItemStack[] awards;
}
