namespace Corvane;

/// <summary>The rewards that the player gets for the remaining amount of a currency when its event ends.</summary>
public class ConversionOptions : IDataValidate
{
    /// <summary>The amount of the currency that the player exchanges for one <see cref="reward"/>.</summary>
    public int amountPerReward;

    public ItemStack[] reward = [];
    public RoundType round;

    public int AmountPerReward => amountPerReward;
    public ItemStack[] Reward => reward;
    public RoundType Round => round;

    public enum RoundType
    {
        Ceil = 0,
        Floor = 1,
        Round = 2,
    }

    public void Validate(Validation.Context context, Validation.Result result)
    {
        if (amountPerReward <= 0)
            result.Invalid(nameof(amountPerReward));
    }
}

/// <summary>The currencies that were exchanged at the end of an event, and the rewards for them.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public sealed class ConversionInfo
{
    public List<ItemStack> currencies = [];

    /// <summary>The rewards for each of the <see cref="currencies"/>, in the same order.</summary>
    public List<ItemStack[]> rewards = [];
}
