using Corvane.Modules;

namespace Corvane;

/// <summary>The base class of all events. An event is a promotion with its own screens and assets. Most events follow a schedule.</summary>
public abstract class EventData : PromoData, IEventLoadingPack, IHasGlobalSchedule
{
    public AssetReferenceTexture image = new();

    /// <summary>The minimum level of the player.</summary>
    public int level;

    /// <summary>An event that must not run at the same time as this one, or null.</summary>
    public EventData? lockEventRequirement;

    /// <summary>The states that other promotions must have so that the event can start.</summary>
    public PromoStateRequirement[] promoStateRequirements = [];

    /// <summary>Daily quests that a season gives only while this event is running. Ignored unless the event is a <see cref="TLEEventData"/>.</summary>
    public SeasonPassDailyQuestData[] seasonPassDailyQuests = [];

    /// <summary>The scenario that introduces the event, or null.</summary>
    public ScenarioData? introCutScene;

    /// <summary>The folder with the event's own assets.</summary>
    public FolderReference folder = new();

    /// <summary>The assets that are downloaded before the farm opens. All others are downloaded when they are needed.</summary>
    public string[] guids = [];

    public override bool IsRestartable => true;
    public override Type ResultType => typeof(EventPromoResult);

    /// <summary>The location that analytics records when the player buys something for the event, such as lives.</summary>
    public virtual LocationType Location => LocationType.MiniGame;

    /// <summary>The kind of mini-game that is reported to analytics.</summary>
    public virtual MiniGameType MiniGameType => MiniGameType.Unknown;

    string[] ILoadingPack.Guids
    {
        get => guids;
        set => guids = value;
    }

    bool ILoadingPack.IncludeInBuild => false;
    FolderReference IFolderLoadingPack.Folder => folder;

    /// <summary>Whether the player may need the event's assets: it can still start without a schedule, or has a scheduled run that isn't over.</summary>
    bool IEventLoadingPack.Enabled =>
        Enabled && (Promotions.InstanceReadonly.EventAvailableToStartAsEmbed(this) || !NearestSchedule.Passed);

    /// <summary>Returns the unmet requirements for a run of the event, or null if it can start.</summary>
    public override Requirement? GetRequirement(ScheduleId id)
    {
        var missing = Requirement.Level(level, CompareType.GreaterOrEqual);
        foreach (var state in promoStateRequirements)
            missing += Requirement.PromoState(state);
        return lockEventRequirement == null ? missing : missing + Requirement.LockedOnEventSchedule(lockEventRequirement, this);
    }

    /// <summary>Returns the unmet requirements for an offer that belongs to this event, or null if the offer can start.</summary>
    /// <param name="timeAfterStart">The minimum time since the event started for this player.</param>
    /// <param name="untilTimeAfterStart">The maximum time since the event started for this player. Zero if there is no maximum.</param>
    /// <param name="single">Whether the offer can start only if no <see cref="EventBankOfferPromoData"/> has started yet during this run.</param>
    public Requirement? GetOfferRequirement(Duration timeAfterStart, Duration untilTimeAfterStart, bool single)
    {
        var missing = Requirement.PromotionTimeFromStart(this, timeAfterStart, untilTimeAfterStart);
        return single ? missing + Requirement.PromoSingleForEvent(this) : missing;
    }

    public override IEnumerable<AssetReference> EnumerateAllAssets() => base.EnumerateAllAssets().Append(image);

    /// <summary>Returns the parts of this record that have their own validation.</summary>
    public virtual IEnumerable<IDataValidate> GetValidationComponents() => [];

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        // For the game designers, in their language: "Only quests for mini-games can be added to an event. Remove the quest …".
        foreach (var quest in seasonPassDailyQuests.Where(quest => quest.ProfileQuestType != typeof(MinigameQuestProgress)))
            result.LogError($"В конфиг события можно добавлять только задания миниигры. Задание {quest.name} нужно удалить из конфига события",
                Validation.Flags.Default);
        foreach (var part in GetValidationComponents())
            part.Validate(context, result);
    }
}
