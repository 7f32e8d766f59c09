namespace Corvane;

// When the game offers or asks something that the player hasn't opened: promotions, a rewarded video, and the question for a review.
public partial class GlobalConfigs
{
    /// <summary>The number of promotions that may open automatically per session. After that, only those open that the player hasn't seen yet.</summary>
    public int ForceShowLimit = 5;

    /// <summary>The minimum time between two promotions that open automatically. New promotions don't have to wait.</summary>
    public Duration ForceShowTimeout = Duration.Minutes(5);

    /// <summary>How many times a promotion without limits of its own may open automatically within <see cref="ForceShowTimeoutPerPeriod"/>.</summary>
    public int ForceShowLimitPerPeriod = 2;

    public Duration ForceShowTimeoutPerPeriod = Duration.Hours(12);

    /// <summary>The rewarded video that the main screen sometimes offers.</summary>
    public AdvertisementData? hudAdvertisement;

    /// <summary>The player level from which players are asked for a review.</summary>
    public int RateUsMinLevel = 5;

    /// <summary>The minimum time until players who have given a definite answer are asked again.</summary>
    public Duration RateUsPeriod = Duration.Hours(12);

    /// <summary>The minimum time until players who have postponed the answer are asked again.</summary>
    public Duration NoRateUsPeriod = Duration.Hours(12);

    /// <summary>How often the question is repeated if players postpone the answer. After that, it returns only with a new level.</summary>
    public int NoRateUsMaxCount = 2;
}
