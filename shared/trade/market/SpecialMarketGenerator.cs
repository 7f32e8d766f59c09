using Corvane.Modules;

namespace Corvane;

/// <summary>Generates offers that sell packages for diamonds. Each package appears once before any is repeated.</summary>
public class SpecialMarketGenerator : LimitedMarketGenerator
{
    public MarketSpecialOffersData? specialOffers;

    public override MarketGeneratorType Type => MarketGeneratorType.Special;

    protected override MarketOffer? GetOffer(MarketGenerationContext context)
    {
        var available = specialOffers.ToVariant()?.GetAvailable().ToArray() ?? [];
        if (available.Length == 0)
            return null;

        // When all packages have appeared, they can appear again, except for the last one: no package may appear twice in a row.
        var used = context.Market.usedSpecials;
        if (used.Count >= available.Length)
            used.RemoveRange(0, available.Length == 1 ? used.Count : used.Count - 1);

        var candidates = available.Where(offer => !used.Contains(offer)).ToArray();
        var pick = candidates[RNG.Instance.Range(0, candidates.Length)];
        used.Add(pick);
        return new() { reward = [.. pick.reward], cost = [ItemStack.Cash(pick.cashCost)], specialData = pick };
    }
}
