namespace Corvane;

/// <summary>What is given for the rest of a currency when its event ends.</summary>
public class ConversionOptions : IDataValidate
{
    /// <summary>So much of the currency gives the reward once.</summary>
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

/// <summary>What was exchanged at the end of an event.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public sealed class ConversionInfo
{
    public List<ItemStack> currencies = [];

    /// <summary>For each of the currencies, what was given for it.</summary>
    public List<ItemStack[]> rewards = [];
}
