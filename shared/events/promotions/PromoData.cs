namespace Corvane;

/// <summary>The base class of all promotions: offers and events.</summary>
public abstract class PromoData : GameItem, IHasSchedule, IHasPrerequisites<ScheduleId>
{
    public PromoDataSetting enabled = new();

    /// <summary>Whether the promotion runs without ever being shown. This measures how many players would get it.</summary>
    public bool dryRun;

    /// <summary>The locations in which the promotion is shown.</summary>
    public PromoLocationType location = PromoLocationType.Home;

    public RestartPromoDataSetting restartSettings = new();

    /// <summary>The player's actions that start the promotion. If this setting is disabled, the promotion starts as soon as its requirements are met.</summary>
    public TriggersPromoDataSetting triggers = new();

    public ForceShowPromoDataSetting forceShow = new();
    public PromoDataSettingsWrapper otherSettings = new();

    public bool Enabled => enabled.IsEnabled;
    public bool DryRun => dryRun;
    public bool EnabledTriggers => triggers.IsEnabled;
    public bool EnabledForceShow => forceShow.IsEnabled;

    /// <summary>Whether the promotion can run again after it has ended.</summary>
    public virtual bool IsRestartable => restartSettings.IsEnabled;

    public virtual ScheduleInfo DefaultSchedule => Enabled ? ScheduleInfo.Forever : ScheduleInfo.None;

    public ScheduleInfo NearestSchedule => itemId.GetNearestSchedule();

    public virtual bool ShowOnMainScreen => true;

    /// <summary>The class derived from <see cref="PromoProgress"/> that the profile stores while the promotion is running.</summary>
    public abstract Type ProgressType { get; }

    /// <summary>The class derived from <see cref="PromoResult"/> that the profile stores after the promotion has ended.</summary>
    public virtual Type ResultType => typeof(PromoResult);

    /// <summary>Returns the unmet requirements for starting the promotion in a certain run, or null if all are met.</summary>
    public virtual Requirement? GetRequirement(ScheduleId id) => IsRestartable && !restartSettings.restartTimeout.IsZero
        ? Requirement.OfferTimeout(this, restartSettings.restartTimeout)
        : null;

    /// <summary>Returns the assets that must be loaded before the promotion is shown.</summary>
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

/// <summary>The locations in which promotions can be shown.</summary>
[Flags]
public enum PromoLocationType
{
    Home = 1,
    Expedition = 2,
}
