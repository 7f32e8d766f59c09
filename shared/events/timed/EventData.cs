using Corvane.Modules;

namespace Corvane;

/// <summary>A timed event.</summary>
public abstract class EventData : PromoData, IEventLoadingPack, IHasGlobalSchedule
{
    public AssetReferenceTexture image = new();

    /// <summary>Of the player, at least.</summary>
    public int level;

    /// <summary>An event that must not run at the same time.</summary>
    public EventData? lockEventRequirement;

    public PromoStateRequirement[] promoStateRequirements = [];

    /// <summary>Tasks that a season gives only during the event.</summary>
    public SeasonPassDailyQuestData[] seasonPassDailyQuests = [];

    public ScenarioData? introCutScene;

    /// <summary>The event's own assets.</summary>
    public FolderReference folder = new();

    public string[] guids = [];

    public override bool IsRestartable => true;
    public override Type ResultType => typeof(EventPromoResult);

    /// <summary>Where analytics say that the player is.</summary>
    public virtual LocationType Location => LocationType.MiniGame;

    /// <summary>Where analytics count it.</summary>
    public virtual MiniGameType MiniGameType => MiniGameType.Unknown;

    string[] ILoadingPack.Guids
    {
        get => guids;
        set => guids = value;
    }

    bool ILoadingPack.IncludeInBuild => false;
    FolderReference IFolderLoadingPack.Folder => folder;

    bool IEventLoadingPack.Enabled =>
        Enabled && (Promotions.InstanceReadonly.EventAvailableToStartAsEmbed(this) || !NearestSchedule.Passed);

    public override Requirement? GetRequirement(ScheduleId id)
    {
        var missing = Requirement.Level(level, CompareType.GreaterOrEqual);
        foreach (var state in promoStateRequirements)
            missing += Requirement.PromoState(state);
        return lockEventRequirement == null ? missing : missing + Requirement.LockedOnEventSchedule(lockEventRequirement, this);
    }

    public override IEnumerable<AssetReference> EnumerateAllAssets() => base.EnumerateAllAssets().Append(image);

    /// <summary>Parts that check themselves.</summary>
    public virtual IEnumerable<IDataValidate> GetValidationComponents() => [];

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        foreach (var quest in seasonPassDailyQuests.Where(quest => quest.ProfileQuestType != typeof(MinigameQuestProgress)))
            result.LogError($"В конфиг события можно добавлять только задания миниигры. Задание {quest.name} нужно удалить из конфига события",
                Validation.Flags.Default);
        foreach (var part in GetValidationComponents())
            part.Validate(context, result);
    }
}
