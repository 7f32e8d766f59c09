namespace Corvane.Events;

// Limits how often the promotion opens automatically: only a few times in each period. PromoForceShowController decides when it opens.
public partial class PromoBehaviour
{
    /// <summary>Whether the limit allows the promotion to open automatically.</summary>
    public bool CanForceShow => !data.DryRun && (!ForceShowTimeoutActive || ForceShowLimit!.forceShowCount < MostForceShows);

    Duration ForceShowPeriod => data.EnabledForceShow ? data.forceShow.forceShowTimeoutPerPeriod : GlobalConfigs.Instance.ForceShowTimeoutPerPeriod;

    int MostForceShows => data.EnabledForceShow ? data.forceShow.forceShowLimitPerPeriod : GlobalConfigs.Instance.ForceShowLimitPerPeriod;

    /// <summary>Whether a period is running. A period that began in the future is over, because the clock was wrong then.</summary>
    bool ForceShowTimeoutActive =>
        ForceShowLimit is { } limit && !(GameTime.CorrectPastTime(limit.startForceShowTimeout) + ForceShowPeriod).Passed;

    /// <summary>The promotion's record on this device. Null before the first period.</summary>
    ForceShowLimitData? ForceShowLimit => ForceShowLimitStorage.Player().limits.Find(limit => limit.promoDataId == data.itemId);

    /// <summary>Counts an automatic opening in the latest period, even if that period is already over.</summary>
    public void IncreaseForceShowCount() => (ForceShowLimit ?? AddForceShowLimit()).forceShowCount++;

    /// <summary>Begins a new period, without any automatic openings, if none is running.</summary>
    public void TryResetForceShowLimit()
    {
        if (ForceShowTimeoutActive)
            return;
        var limit = ForceShowLimit ?? AddForceShowLimit();
        limit.startForceShowTimeout = Timestamp.Now;
        limit.forceShowCount = 0;
    }

    ForceShowLimitData AddForceShowLimit()
    {
        var limit = new ForceShowLimitData { promoDataId = data.itemId, startForceShowTimeout = Timestamp.Now };
        ForceShowLimitStorage.Player().limits.Add(limit);
        return limit;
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
