namespace Corvane;

/// <summary>Sells a currency at a discount.</summary>
public class CurrencyOfferPromoData : PromoData
{
    /// <summary>A window of time around a moment that each kind knows.</summary>
    public abstract class DurationRequirements
    {
        /// <summary>0 leaves the window open at that end.</summary>
        public Duration startDuration;
        public Duration endDuration;
    }
}
