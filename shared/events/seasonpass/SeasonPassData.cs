using System.Numerics;

namespace Corvane;

/// <summary>A season: a road of stages on which the player's everyday work earns awards.</summary>
public class SeasonPassData : GameItem, IHasGlobalSchedule, IHasPrerequisites<ScheduleId>, IScheduleContext, IEventLoadingPack
{
    public bool enabled = true;

    public AssetReferenceScene mainScreen = new();
    public AssetReferenceScene awardScreen = new();

    /// <summary>A season can begin without one.</summary>
    public AssetReferenceScene startScreen = new();

    public AssetReferenceScene endScreen = new();
    public AssetReferenceScene offerScreen = new();
    public AssetReferenceScene ticketBuyScreen = new();

    /// <summary>Offers the golden side once more when the season is over.</summary>
    public AssetReferenceScene goldLastChanceScreen = new();

    /// <summary>The background of the season's button.</summary>
    public Vector4 buttonIconBg = Vector4.One;

    public AssetReferenceSprite mainAwardSprite = new();

    /// <summary>Of the player, at least.</summary>
    public int level;

    /// <summary>What season quests give. The stages cost it.</summary>
    public SpecialItemData pointsItem = null!;

    /// <summary>Opens the golden side while the player holds one.</summary>
    public SpecialItemData goldenPassItem = null!;

    public SeasonPassBankOfferPromoData? simpleOffer;
    public SeasonPassBankOfferPromoData? starterPack;
    public SeasonPassBankOfferPromoData? starterPackDiscount;
    public SeasonPassBankOfferPromoData? offerFeed;

    /// <summary>Tells of the looks among the awards.</summary>
    public Lkey skinNotification = new();

    /// <inheritdoc cref="skinNotification"/>
    public NotificationAwardData[] notificationAwards = [];

    public SeasonPassAwardData awardsData = new();
    public SeasonPassDailyQuestsGeneratorData dailyQuestsGeneratorData = new();

    /// <summary>Long-term quests open by the calendar, not so long after the player began.</summary>
    public bool useTimeFromEventStart;

    /// <summary>One more pack of long-term quests opens after each.</summary>
    public Duration longTermPackEnablePeriod = Duration.Days(7);

    public LongTermQuestPack[] longTermQuestPacks = [];

    /// <summary>Screens of everyday work that may mention the golden side.</summary>
    public BuyPointsData[] buyPointsData = [];

    public CharacterData? character;

    /// <summary>The introduction's texts in the words of this season.</summary>
    public LKeyOverride[] tutorialKeyOverrides = [];

    /// <summary>The season's own assets.</summary>
    public FolderReference folder = new();

    public string[] guids = [];

    public ScheduleInfo NearestSchedule => itemId.GetNearestSchedule();
    public ScheduleInfo DefaultSchedule => ScheduleInfo.None;
    public virtual bool ShowInAdminMenu => true;

    string[] ILoadingPack.Guids
    {
        get => guids;
        set => guids = value;
    }

    bool ILoadingPack.IncludeInBuild => false;
    FolderReference IFolderLoadingPack.Folder => folder;
    bool IEventLoadingPack.Enabled => enabled && !NearestSchedule.Passed;

    /// <summary>What keeps the player from beginning the season in that run.</summary>
    public Requirement? GetRequirement(ScheduleId id)
    {
        var run = id.ToSchedule();
        return Requirement.Level(level, CompareType.GreaterOrEqual)
            + Requirement.Date(run.startTime, inverse: false) + Requirement.Date(run.EndTime, inverse: true);
    }

    public IEnumerable<TLEScheduleInfo> Schedule(Timestamp from, Timestamp end) => itemId.GetTLESchedules(from, end);

    public void ValidateSchedule(ScheduleRecordData record)
    {
    }

    /// <summary>The season's own words for a text, or the text itself.</summary>
    public Lkey GetTutorialKeyOverride(Lkey key) =>
        Array.Find(tutorialKeyOverrides, other => other.overrideKey == key.keySource.key && !other.IsEmptyValue) ?? key;

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        Expect(mainScreen, nameof(mainScreen));
        Expect(awardScreen, nameof(awardScreen));
        Expect(endScreen, nameof(endScreen));
        Expect(offerScreen, nameof(offerScreen));
        Expect(ticketBuyScreen, nameof(ticketBuyScreen));
        Expect(goldLastChanceScreen, nameof(goldLastChanceScreen));

        var known = new HashSet<ItemId>();
        foreach (var quest in longTermQuestPacks.SelectMany(pack => pack.quests))
            if (!known.Add(quest.itemId))
                Error($"Квест ({quest.name}) уже есть в долгосрочных заданиях");
        if (longTermQuestPacks.Length == 0)
            Error("Не заданы долгосрочные задания");

        awardsData.Validate(context, result);
        dailyQuestsGeneratorData.Validate(context, result);
        if (character is null)
            Error("Не указан персонаж");
        ValidateNotification(Error);

        void Expect(AssetReference reference, string field)
        {
            if (reference.IsNull())
                result.NoAsset(field);
        }

        void Error(string message) => result.LogError(message, Validation.Flags.Default);
    }

    void ValidateNotification(Action<string> error)
    {
        if (notificationAwards.Length == 0 && !skinNotification.EmptyKey)
            error("Не указаны индексы наград для уведомления о скине");
        foreach (var (index, isGold) in notificationAwards.Select(award => (award.awardIndex, award.isGold)))
            if (awardsData.awards.ElementAtOrDefault(index)?.Get(isGold).ConfigAward.stackType != StackType.CitySlotSkin)
                error($"Индекс в списке скинов {nameof(notificationAwards)} (index={index}, isGold={isGold}) указывает не на скин");
        if (notificationAwards.Length > 0 && skinNotification.EmptyKey)
            error("Не указан ключ для уведомления о скине");
    }

    /// <summary>Quests that open together.</summary>
    public class LongTermQuestPack
    {
        public LongTermQuestData[] quests = [];
    }

    /// <summary>A look that the notification names.</summary>
    public class NotificationAwardData
    {
        /// <summary>The stage.</summary>
        public int awardIndex;

        public bool isGold;
    }

    /// <summary>A mention of the golden side on another screen.</summary>
    public class BuyPointsData
    {
        public ScreenType screenType;
        public Icon icon = new();

        /// <summary>Only while a completed stage holds back a perk of that type; always for none.</summary>
        public PerkType perkType;
    }
}
