namespace Corvane;

/// <summary>A type of grass, with the reward for cutting it.</summary>
public class GrassEntityData : EntityData
{
    public ItemStack[] reward = [];

    public override void PreValidate(Validation.Context context) => context.AddUsage(reward, this, 1, required: false);
}
