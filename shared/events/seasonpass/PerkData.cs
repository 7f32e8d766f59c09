namespace Corvane;

/// <summary>A lasting bonus that a season gives.</summary>
public class PerkData : GameItem
{
    public PerkType type;

    /// <summary>The bonus at each level. Negative ones shorten durations.</summary>
    public int[] levels = [];

    /// <summary>The bonus is a share of the value, not a number to add.</summary>
    public bool InPercentage => type is not (PerkType.None or PerkType.BlastEnergyLimit);

    public int GetAmount(int level) => levels.GetOrDefault(level - 1, 0);

    /// <summary>A share is computed in single precision and rounded up: saved games agree only on that.</summary>
    public int Apply(int value, int level)
    {
        int amount = GetAmount(level);
        return WalletMath.Add(value, InPercentage ? IntMath.Truncate(MathF.Ceiling(amount / 100f * value)) : amount);
    }

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        if (type == PerkType.None)
            result.LogError("Не указан тип перка", Validation.Flags.Default);
    }
}
