namespace Corvane;

/// <summary>Something that runs for a while: an offer or an event.</summary>
public abstract class PromoData : GameItem, IHasSchedule, IHasPrerequisites<ScheduleId>
{
    public PromoDataSetting enabled = new();

    /// <summary>Runs, but is never shown: to see how many players would get it.</summary>
    public bool dryRun;

    /// <summary>The scenes in which it is shown.</summary>
    public PromoLocationType location = PromoLocationType.Home;

    public RestartPromoDataSetting restartSettings = new();

    /// <summary>Starts with something that the player did, not by schedule.</summary>
    public TriggersPromoDataSetting triggers = new();

    public ForceShowPromoDataSetting forceShow = new();
    public PromoDataSettingsWrapper otherSettings = new();

    public bool Enabled => enabled.IsEnabled;
    public bool DryRun => dryRun;
    public bool EnabledTriggers => triggers.IsEnabled;
    public bool EnabledForceShow => forceShow.IsEnabled;

    /// <summary>May run again after it has ended.</summary>
    public virtual bool IsRestartable => restartSettings.IsEnabled;

    public virtual ScheduleInfo DefaultSchedule => Enabled ? ScheduleInfo.Forever : ScheduleInfo.None;

    public ScheduleInfo NearestSchedule => itemId.GetNearestSchedule();

    public virtual bool ShowOnMainScreen => true;

    /// <summary>What the profile keeps while it runs.</summary>
    public abstract Type ProgressType { get; }

    /// <summary>What the profile keeps afterwards.</summary>
    public virtual Type ResultType => typeof(PromoResult);

    /// <summary>What keeps the player from it in that run.</summary>
    public virtual Requirement? GetRequirement(ScheduleId id) => IsRestartable && !restartSettings.restartTimeout.IsZero
        ? Requirement.OfferTimeout(this, restartSettings.restartTimeout)
        : null;

    /// <summary>What must be loaded before it is shown.</summary>
    public virtual IEnumerable<AssetReference> EnumerateAllAssets() => [otherSettings.promoLayout];

    public virtual void ValidateSchedule(ScheduleRecordData record)
    {
    }

    public override void Init()
    {
        base.Init();
        if (!IsRestartable || restartSettings.restartTimeout >= RestartPromoDataSetting.minRestartTimeout)
            return;
        Logger.Current.LogWarning($"{this}: RestartTimeOut was changed via validation");
        restartSettings.restartTimeout = RestartPromoDataSetting.minRestartTimeout;
    }
}

/// <summary>The scenes in which promotions are shown.</summary>
[Flags]
public enum PromoLocationType
{
    Home = 1,
    Expedition = 2,
}
