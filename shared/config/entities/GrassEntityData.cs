namespace Corvane;

/// <summary>A kind of grass, and what cutting it gives.</summary>
public class GrassEntityData : EntityData
{
    public ItemStack[] reward = [];

    public override void PreValidate(Validation.Context context) => context.AddUsage(reward, this, 1, required: false);
}
