namespace Corvane;

public struct LevelData
{
    /// <summary>From the level below.</summary>
    public int needExp;

    public ItemStack[] awards;
}
