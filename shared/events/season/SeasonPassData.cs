using System.Numerics;

namespace Corvane;

/// <summary>A season. Players earn points with quests. With enough points, they complete stages and get awards.</summary>
/// <remarks>This part holds the settings, which game designers enter. The others decide when the season runs, and check the settings.</remarks>
public partial class SeasonPassData : GameItem
{
    /// <summary>Whether the season can start, and its assets are downloaded. Players who have already started it can go on.</summary>
    public bool enabled = true;

    /// <summary>The minimum level of the player.</summary>
    public int level;

    // Points and awards

    /// <summary>The item that represents the season's points. Players get points for quests and spend them on stages.</summary>
    public SpecialItemData pointsItem = null!;

    /// <summary>The item that represents the golden pass. Only players who own it get the golden awards.</summary>
    public SpecialItemData goldenPassItem = null!;

    /// <summary>The stages, with the points that they need and their awards.</summary>
    public SeasonPassAwardData awardsData = new();

    /// <summary>The text of a notification that reminds players of the skins among the awards before the season ends.</summary>
    public Lkey skinNotification = new();

    /// <summary>The awards that contain skins. <see cref="skinNotification"/> isn't sent to players who have received them all.</summary>
    public NotificationAwardData[] notificationAwards = [];

    // Quests

    /// <summary>The daily quests, and how some of them are chosen for each day.</summary>
    public SeasonPassDailyQuestsGeneratorData dailyQuestsGeneratorData = new();

    /// <summary>The long-term quests, in the order in which they become available.</summary>
    public LongTermQuestPack[] longTermQuestPacks = [];

    /// <summary>The time from the start of one pack of long-term quests to the start of the next. If it is 0, all packs start at once.</summary>
    public Duration longTermPackEnablePeriod = Duration.Days(7);

    /// <summary>Whether the first pack of long-term quests starts with the season. Otherwise, it starts when the player joins the season.</summary>
    public bool useTimeFromEventStart;

    // Offers for real money. Each offer has its own conditions, so it isn't always on sale.

    /// <summary>The golden pass alone.</summary>
    public SeasonPassBankOfferPromoData? simpleOffer;

    /// <summary>The golden pass together with other items. While it is on sale, players can choose between it and the <see cref="simpleOffer"/>.</summary>
    public SeasonPassBankOfferPromoData? starterPack;

    /// <summary>The starter pack at a reduced price.</summary>
    public SeasonPassBankOfferPromoData? starterPackDiscount;

    /// <summary>An offer of feed for animals, without the golden pass. Players who need feed are led to it.</summary>
    public SeasonPassBankOfferPromoData? offerFeed;

    /// <summary>The screens outside the season on which the golden pass is advertised.</summary>
    public BuyPointsData[] buyPointsData = [];

    // The season's own designs of its screens

    public AssetReferenceScene mainScreen = new();

    /// <summary>The screen that shows an award when the player takes it.</summary>
    public AssetReferenceScene awardScreen = new();

    /// <summary>The screen that introduces the season. Optional.</summary>
    public AssetReferenceScene startScreen = new();

    /// <summary>The screen that shows the last awards at the season's end.</summary>
    public AssetReferenceScene endScreen = new();

    /// <summary>The screen that sells the golden pass.</summary>
    public AssetReferenceScene offerScreen = new();

    /// <summary>Not used at present, but the checks of the settings require it. The <see cref="offerScreen"/> sells the golden pass instead.</summary>
    public AssetReferenceScene ticketBuyScreen = new();

    /// <summary>The screen that offers the golden pass once more after the season's end.</summary>
    public AssetReferenceScene goldLastChanceScreen = new();

    // Pictures and texts

    /// <summary>The colour behind the icon of the season's button: red, green, blue and opacity, each from 0 to 1. White stands for no background.</summary>
    public Vector4 buttonIconBg = Vector4.One;

    /// <summary>The picture of the main award on the screen that explains the season.</summary>
    public AssetReferenceSprite mainAwardSprite = new();

    /// <summary>The character who presents the season, for example in its tutorial.</summary>
    public CharacterData? character;

    /// <summary>Texts of this season that replace the usual texts of the season's tutorial.</summary>
    public LKeyOverride[] tutorialKeyOverrides = [];

    // Assets

    /// <summary>The folder with the season's own assets.</summary>
    public FolderReference folder = new();

    /// <summary>The assets that are downloaded before the farm opens. All others are downloaded when they are needed.</summary>
    public string[] guids = [];

    /// <summary>The starter pack that the player can buy now, or null. The discounted one takes precedence.</summary>
    public SeasonPassBankOfferPromoData? StarterPackOnSale =>
        Array.Find([starterPackDiscount, starterPack], pack => pack is { IsOnSale: true });

    /// <summary>Returns the season's replacement for a tutorial text. If the replacement is missing or empty, returns the text itself.</summary>
    public Lkey GetTutorialKeyOverride(Lkey key) =>
        Array.Find(tutorialKeyOverrides, replacement => replacement.overrideKey == key.keySource.key && !replacement.IsEmptyValue) ?? key;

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

        /// <summary>Whether it is the golden award of the stage, not the normal one.</summary>
        public bool isGold;
    }

    /// <summary>A screen of the game on which the golden pass is advertised.</summary>
    public class BuyPointsData
    {
        public ScreenType screenType;

        /// <summary>The picture in the advertisement.</summary>
        public Icon icon = new();

        /// <summary>Unless it is <c>None</c>, the pass is advertised only to players who would get a perk of this type as soon as they buy it.</summary>
        public PerkType perkType;
    }
}
