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

        /// <summary>The moment is known.</summary>
        public virtual bool CanCheck => true;

        public abstract Timestamp TargetTime { get; }

        public Timestamp StartTime => TargetTime + startDuration;
        public Timestamp EndTime => TargetTime + endDuration;

        public bool ContainsTime(Timestamp time) =>
            CanCheck && (startDuration.IsZero || time >= StartTime) && (endDuration.IsZero || time < EndTime);
    }
}
