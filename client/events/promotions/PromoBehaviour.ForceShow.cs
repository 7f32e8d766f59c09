namespace Corvane.Events;

// Limits how often the promotion opens automatically. PromoForceShowController decides when it does.
public partial class PromoBehaviour
{
    /// <summary>Whether the promotion may open automatically. It may do so only a few times in each period.</summary>
    public bool CanForceShow => !data.DryRun && (!IsForceShowPeriod || ForceShowLimit.forceShowCount < MostForceShows);

    Duration ForceShowPeriod => data.EnabledForceShow ? data.forceShow.forceShowTimeoutPerPeriod : GlobalConfigs.Instance.ForceShowTimeoutPerPeriod;

    int MostForceShows => data.EnabledForceShow ? data.forceShow.forceShowLimitPerPeriod : GlobalConfigs.Instance.ForceShowLimitPerPeriod;

    /// <summary>Whether the current period is still running. A period that began in the future is over, because the clock was wrong then.</summary>
    bool IsForceShowPeriod => !(GameTime.CorrectPastTime(ForceShowLimit.startForceShowTimeout) + ForceShowPeriod).Passed;

    /// <summary>The number of automatic openings in the current period. If the promotion has no record yet, adds one.</summary>
    ForceShowLimitData ForceShowLimit
    {
        get
        {
            var limits = ForceShowLimitStorage.Player().limits;
            if (limits.Find(limit => limit.promoDataId == data.itemId) is { } known)
                return known;
            var added = new ForceShowLimitData { promoDataId = data.itemId, startForceShowTimeout = Timestamp.Now };
            limits.Add(added);
            return added;
        }
    }

    public void IncreaseForceShowCount() => ForceShowLimit.forceShowCount++;

    /// <summary>Resets the number of automatic openings and starts a new period, if the last one is over.</summary>
    public void TryResetForceShowLimit()
    {
        if (IsForceShowPeriod)
            return;
        ForceShowLimit.startForceShowTimeout = Timestamp.Now;
        ForceShowLimit.forceShowCount = 0;
    }

    /// <summary>How often a promotion has opened automatically on this device in the current period, and when this period began.</summary>
    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class ForceShowLimitData
    {
        public ItemId promoDataId;
        public Timestamp startForceShowTimeout;
        public int forceShowCount;
    }

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class ForceShowLimits
    {
        public List<ForceShowLimitData> limits = [];
    }

    sealed class ForceShowLimitStorage : LocalStorage.LocalStorageData<PromoBehaviour, ForceShowLimits>;
}
