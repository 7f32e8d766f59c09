using System.Numerics;

namespace Corvane;

/// <summary>A season. Players earn points with quests. With enough points, they complete stages and get awards.</summary>
public partial class SeasonPassData : GameItem, IHasGlobalSchedule, IHasPrerequisites<ScheduleId>, IScheduleContext, IEventLoadingPack
{
    /// <summary>Whether the season can start, and its assets are downloaded. Players who have already started it can go on.</summary>
    public bool enabled = true;

    public AssetReferenceScene mainScreen = new();
    public AssetReferenceScene awardScreen = new();

    /// <summary>The screen that introduces the season. Optional.</summary>
    public AssetReferenceScene startScreen = new();

    public AssetReferenceScene endScreen = new();
    public AssetReferenceScene offerScreen = new();
    public AssetReferenceScene ticketBuyScreen = new();

    /// <summary>The screen that offers the golden pass once more after the season's end.</summary>
    public AssetReferenceScene goldLastChanceScreen = new();

    /// <summary>The background colour of the remaining time on the season's button.</summary>
    public Vector4 buttonIconBg = Vector4.One;

    public AssetReferenceSprite mainAwardSprite = new();

    /// <summary>The minimum level of the player.</summary>
    public int level;

    /// <summary>The item that represents the season's points. Players get points for quests and spend them on stages.</summary>
    public SpecialItemData pointsItem = null!;

    /// <summary>The item that represents the golden pass. Only players who own it get the golden awards.</summary>
    public SpecialItemData goldenPassItem = null!;

    /// <summary>The golden pass alone, as the season's screens sell it.</summary>
    public SeasonPassBankOfferPromoData? simpleOffer;

    /// <summary>The golden pass together with other items. Not always on sale.</summary>
    public SeasonPassBankOfferPromoData? starterPack;

    /// <summary>The starter pack at a reduced price.</summary>
    public SeasonPassBankOfferPromoData? starterPackDiscount;

    /// <summary>An offer of feed for animals, without the golden pass.</summary>
    public SeasonPassBankOfferPromoData? offerFeed;

    /// <summary>The text of a notification that reminds players of the skins among the awards before the season ends.</summary>
    public Lkey skinNotification = new();

    /// <summary>The awards that contain skins. <see cref="skinNotification"/> isn't sent to players who have received them all.</summary>
    public NotificationAwardData[] notificationAwards = [];

    public SeasonPassAwardData awardsData = new();
    public SeasonPassDailyQuestsGeneratorData dailyQuestsGeneratorData = new();

    /// <summary>Whether the times of long-term quests count from the season's start. Otherwise, they count from the moment when the player joined.</summary>
    public bool useTimeFromEventStart;

    /// <summary>The time from the start of one pack of long-term quests to the start of the next.</summary>
    public Duration longTermPackEnablePeriod = Duration.Days(7);

    public LongTermQuestPack[] longTermQuestPacks = [];

    /// <summary>The screens on which the golden pass is advertised.</summary>
    public BuyPointsData[] buyPointsData = [];

    public CharacterData? character;

    /// <summary>Texts of this season that replace the usual texts of the season's tutorial.</summary>
    public LKeyOverride[] tutorialKeyOverrides = [];

    /// <summary>The folder with the season's own assets.</summary>
    public FolderReference folder = new();

    /// <summary>The assets that are downloaded before the farm opens. All others are downloaded when they are needed.</summary>
    public string[] guids = [];

    /// <summary>The starter pack that the player can buy now, or null. The discounted one takes precedence.</summary>
    public SeasonPassBankOfferPromoData? StarterPackOnSale =>
        Array.Find([starterPackDiscount, starterPack], pack => pack is { IsOnSale: true });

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

    /// <summary>Returns the unmet requirements for starting the season in a certain run, or null if all are met.</summary>
    public Requirement? GetRequirement(ScheduleId id)
    {
        var run = id.ToSchedule();
        return Requirement.Level(level, CompareType.GreaterOrEqual)
            + Requirement.Date(run.startTime, inverse: false)
            + Requirement.Date(run.EndTime, inverse: true);
    }

    public IEnumerable<TLEScheduleInfo> Schedule(Timestamp from, Timestamp end) => itemId.GetTLESchedules(from, end);

    /// <inheritdoc/>
    /// <remarks>Changes nothing, because a season can have any duration.</remarks>
    public void ValidateSchedule(ScheduleRecordData record)
    {
    }

    /// <summary>Returns the season's replacement for a tutorial text, or the text itself if there is none.</summary>
    public Lkey GetTutorialKeyOverride(Lkey key) =>
        Array.Find(tutorialKeyOverrides, other => other.overrideKey == key.keySource.key && !other.IsEmptyValue) ?? key;

    /// <summary>Long-term quests that become available at the same time.</summary>
    public class LongTermQuestPack
    {
        public LongTermQuestData[] quests = [];
    }

    /// <summary>An award with a skin, of which <see cref="skinNotification"/> reminds the player.</summary>
    public class NotificationAwardData
    {
        /// <summary>The index of the award's stage.</summary>
        public int awardIndex;

        public bool isGold;
    }

    /// <summary>A screen of the game on which the golden pass is advertised.</summary>
    public class BuyPointsData
    {
        public ScreenType screenType;
        public Icon icon = new();

        /// <summary>If set, the golden pass is advertised only to players who would get a perk of this type immediately after buying it.</summary>
        public PerkType perkType;
    }
}
