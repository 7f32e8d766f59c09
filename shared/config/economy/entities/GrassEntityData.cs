namespace Corvane;

/// <summary>A kind of grass, and what cutting it gives.</summary>
public class GrassEntityData : EntityData
{
    public ItemStack[] reward = [];
}
