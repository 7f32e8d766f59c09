namespace Corvane;

/// <summary>A bonus that improves a certain value, such as building times, for the rest of a season.</summary>
public class PerkData : GameItem
{
    public PerkType type;

    /// <summary>The change of the value at each level of the perk. Negative numbers shorten durations.</summary>
    public int[] levels = [];

    /// <summary>Whether <see cref="levels"/> contains percentages instead of absolute numbers.</summary>
    public bool InPercentage => type is not (PerkType.None or PerkType.BlastEnergyLimit);

    public int GetAmount(int level) => levels.GetOrDefault(level - 1, 0);

    /// <summary>Returns a value after applying the perk.</summary>
    /// <remarks>Percentages must be computed in single precision and rounded up, because saved games rely on exactly these results.</remarks>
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
