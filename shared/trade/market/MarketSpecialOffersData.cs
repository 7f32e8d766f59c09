/*
 * Supplies the special generator with packages whose level the player has reached, and registers
 * their rewards during validation.
 */
namespace Corvane;

/// <summary>All packages that the market can sell for diamonds.</summary>
public class MarketSpecialOffersData : GameItemContainer<MarketSpecialOfferData>
{
    /// <summary>
    /// Levels are checked on enumeration, not at the call.
    /// </summary>
    public IEnumerable<MarketSpecialOfferData> GetAvailable() => elements.Where(offer => offer.GetRequirement().Satisfied());

    public override void PreValidate(Validation.Context context)
    {
        base.PreValidate(context);
        foreach (var offer in elements)
            context.AddUsage(offer.reward, this, offer.level, required: false);
    }
}
