namespace Corvane.Events;

// How often it may open by itself.
public partial class PromoBehaviour
{
    /// <summary>It hasn't opened too often yet.</summary>
    public bool CanForceShow => !data.DryRun && (!IsForceShowPeriod || ForceShowLimit.forceShowCount < MostForceShows);

    Duration ForceShowPeriod => data.EnabledForceShow ? data.forceShow.forceShowTimeoutPerPeriod : GlobalConfigs.Instance.ForceShowTimeoutPerPeriod;

    int MostForceShows => data.EnabledForceShow ? data.forceShow.forceShowLimitPerPeriod : GlobalConfigs.Instance.ForceShowLimitPerPeriod;

    /// <summary>The period in which it is counted still lasts.</summary>
    bool IsForceShowPeriod => !(GameTime.CorrectPastTime(ForceShowLimit.startForceShowTimeout) + ForceShowPeriod).Passed;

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

    /// <summary>It opens by itself.</summary>
    public void IncreaseForceShowCount() => ForceShowLimit.forceShowCount++;

    /// <summary>Counts anew when the last period is over.</summary>
    public void TryResetForceShowLimit()
    {
        if (!IsForceShowPeriod)
            (ForceShowLimit.startForceShowTimeout, ForceShowLimit.forceShowCount) = (Timestamp.Now, 0);
    }

    /// <summary>How often a promotion has opened by itself on this device.</summary>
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
