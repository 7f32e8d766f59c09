namespace Corvane;

/// <summary>The base class of all promotions: offers and events.</summary>
public abstract class PromoData : GameItem, IHasSchedule, IHasPrerequisites<ScheduleId>
{
    // The settings, with their names in the content files. The game reads some of them through the properties below.

    /// <summary>Whether the promotion can run at all.</summary>
    public PromoDataSetting enabled = new();

    /// <summary>Whether the promotion runs without ever being shown. This measures how many players would get it.</summary>
    public bool dryRun;

    /// <summary>The locations in which the promotion is shown.</summary>
    public PromoLocationType location = PromoLocationType.Home;

    /// <summary>Whether an offer can run again after it has ended, and how long the pause is. Has no effect on events.</summary>
    public RestartPromoDataSetting restartSettings = new();

    /// <summary>The player's actions that start the promotion. If this setting is disabled, the promotion starts as soon as its requirements are met.</summary>
    public TriggersPromoDataSetting triggers = new();

    /// <summary>How often the promotion may open automatically, except when it is new. If disabled, the limits of <see cref="GlobalConfigs"/> apply.</summary>
    public ForceShowPromoDataSetting forceShow = new();

    /// <summary>The layout of the promotion's page, and the promotion's type for analytics.</summary>
    public PromoDataSettingsWrapper otherSettings = new();

    public bool Enabled => enabled.IsEnabled;
    public bool DryRun => dryRun;
    public bool EnabledTriggers => triggers.IsEnabled;
    public bool EnabledForceShow => forceShow.IsEnabled;

    /// <summary>Whether the promotion can run again after it has ended. Events always can.</summary>
    public virtual bool IsRestartable => restartSettings.IsEnabled;

    /// <summary>The run that applies if none is scheduled. Offers need no schedule, so they run at any time.</summary>
    public virtual ScheduleInfo DefaultSchedule => Enabled ? ScheduleInfo.Forever : ScheduleInfo.None;

    /// <summary>The current run, or otherwise the next one.</summary>
    public ScheduleInfo NearestSchedule => itemId.GetNearestSchedule();

    /// <summary>Whether the promotion has a page that opens from the main screen's button for offers.</summary>
    public virtual bool ShowOnMainScreen => true;

    /// <summary>The class derived from <see cref="PromoProgress"/> that the profile stores while the promotion is running.</summary>
    public abstract Type ProgressType { get; }

    /// <summary>The class derived from <see cref="PromoResult"/> that the profile stores after the promotion has ended.</summary>
    public virtual Type ResultType => typeof(PromoResult);

    /// <summary>Returns the unmet requirements for starting the promotion in a certain run, or null if all are met.</summary>
    /// <remarks>Offers can add their own requirements to these. Events replace them.</remarks>
    public virtual Requirement? GetRequirement(ScheduleId id) => IsRestartable && !restartSettings.restartTimeout.IsZero
        ? Requirement.OfferTimeout(this, restartSettings.restartTimeout)
        : null;

    /// <summary>Returns the assets that must be loaded before the promotion is shown.</summary>
    public virtual IEnumerable<AssetReference> EnumerateAllAssets() => [otherSettings.promoLayout];

    /// <summary>Corrects a schedule that operators have entered for this promotion. Only promotions with a fixed duration need this.</summary>
    public virtual void ValidateSchedule(ScheduleRecordData record)
    {
    }

    public override void Init()
    {
        base.Init();
        if (IsRestartable)
            CorrectRestartTimeout();
    }

    /// <summary>Replaces a negative pause, which is a mistake in the content, with none.</summary>
    void CorrectRestartTimeout()
    {
        if (restartSettings.restartTimeout >= RestartPromoDataSetting.minRestartTimeout)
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
