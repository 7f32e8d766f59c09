namespace Corvane.Events;

// Limits how often the promotion opens automatically in each period. While NeedToShow is true, PromoForceShowController ignores this limit.
public partial class PromoBehaviour
{
    /// <summary>Whether the limit allows the promotion to open automatically.</summary>
    public bool CanForceShow => !data.DryRun && (!ForceShowTimeoutActive || ForceShowLimit!.forceShowCount < ForceShowRule.MaxCount);

    /// <summary>How often the promotion may open automatically in each period. Only some promotions have a rule of their own.</summary>
    (int MaxCount, Duration Period) ForceShowRule => data.EnabledForceShow
        ? (data.forceShow.forceShowLimitPerPeriod, data.forceShow.forceShowTimeoutPerPeriod)
        : (GlobalConfigs.Instance.ForceShowLimitPerPeriod, GlobalConfigs.Instance.ForceShowTimeoutPerPeriod);

    /// <summary>Whether a period is running. A period that began in the future is over, because the clock was wrong then.</summary>
    bool ForceShowTimeoutActive =>
        ForceShowLimit is { } limit && !(GameTime.CorrectPastTime(limit.startForceShowTimeout) + ForceShowRule.Period).Passed;

    /// <summary>The latest period on this device, or null before the first one.</summary>
    ForceShowLimitData? ForceShowLimit => ForceShowLimitStorage.Player().limits.Find(limit => limit.promoDataId == data.itemId);

    /// <summary>Counts an automatic opening. If the latest period is over, this has no effect, because the next one begins with 0.</summary>
    public void IncreaseForceShowCount() => (ForceShowLimit ?? BeginForceShowPeriod()).forceShowCount++;

    /// <summary>Begins a new period, without any automatic openings, if none is running.</summary>
    public void TryResetForceShowLimit()
    {
        if (!ForceShowTimeoutActive)
            BeginForceShowPeriod();
    }

    ForceShowLimitData BeginForceShowPeriod()
    {
        var limits = ForceShowLimitStorage.Player().limits;
        limits.RemoveAll(limit => limit.promoDataId == data.itemId);
        var period = new ForceShowLimitData { promoDataId = data.itemId, startForceShowTimeout = Timestamp.Now };
        limits.Add(period);
        return period;
    }

    /// <summary>The latest period of one promotion: when it began, and how often the promotion has opened automatically since then.</summary>
    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class ForceShowLimitData
    {
        public ItemId promoDataId;
        public Timestamp startForceShowTimeout;
        public int forceShowCount;
    }

    /// <summary>The latest periods of all promotions. They are saved automatically when the game is minimised or closed.</summary>
    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class ForceShowLimits
    {
        public List<ForceShowLimitData> limits = [];
    }

    sealed class ForceShowLimitStorage : LocalStorage.LocalStorageData<PromoBehaviour, ForceShowLimits>;
}
