namespace Corvane;

/// <summary>An event with a mini-game and a leaderboard.</summary>
public abstract class TLEEventData : EventData, IEventWithCost, IEventDataWithAnnounce, IEventDataWithLeaderboard, ITLEScheduleContext, IIslandEventData
{
    public Duration announceDuration = Duration.Days(2);

    /// <summary>The price of one game. It is paid in lives, the event's own currency.</summary>
    public ItemStack eventCurrencyCost;

    public EventCurrencyStockExchange exchange = new();

    /// <summary>The maximum number of players on one leaderboard.</summary>
    public int bucketSize = 30;

    public LeaderboardAwardData awardData = new();
    public IslandData islandData = new();

    /// <summary>The rewarded video that lets the player continue a lost game, or null.</summary>
    public AdvertisementDataBase? redeemAdvData;

    /// <summary>How often a game can be continued before the rewarded video is no longer offered. Paid continuations count, too.</summary>
    public int redeemAdvCountInLevel = 1;

    /// <summary>The prices for continuing a lost game the first time, the second time, and so on. The last one applies to all further continuations.</summary>
    public FailRedeemData[] redeemData = [];

    public ItemStack EventCurrencyCost => eventCurrencyCost;
    public LeaderboardAwardData AwardData => awardData;
    public IslandData IslandData => islandData;
    public FailRedeemData[] RedeemData => redeemData;
    public ItemStockExchange.Offer[] Offers => exchange.Offers;
    public virtual int BasketSize => bucketSize;

    /// <summary>The factors for a game's points after one, two and more wins in a row. Empty for the river race, which doubles them after any win.</summary>
    public virtual IReadOnlyList<float> StreakRewardCoef => [];

    public virtual Duration AnnounceDuration => announceDuration;

    public override ScheduleInfo DefaultSchedule => ScheduleInfo.None;
    public override bool ShowOnMainScreen => false;

    public ItemStack GetEventCurrencyCost(int amount) => eventCurrencyCost.WithAmount(amount);

    public ItemStack GetCurrencyAmountOnStart() => GetEventCurrencyCost(exchange.GetCurrencyAmountOnStart);

    public EventCurrencyStockExchange GetStockExchangeInfo() => exchange;

    public virtual IStockExchangeInfo? Exchange(EventCostItem currency) => currency.itemId == eventCurrencyCost.itemId ? exchange : null;

    public virtual bool IsAnnounceTime(ScheduleId id) => ScheduleExtensions.IsAnnounceTime(id, this);

    public virtual IEnumerable<TLEScheduleInfo> Schedule(Timestamp from, Timestamp end) => itemId.GetTLESchedules(from, end);

    public override Requirement? GetRequirement(ScheduleId id) => base.GetRequirement(id) + ScheduleExtensions.GetRequirement(id, this);

    public override IEnumerable<AssetReference> EnumerateAllAssets() => base.EnumerateAllAssets().Append(awardData.ScoreSprite);

    public override IEnumerable<IDataValidate> GetValidationComponents() => [.. base.GetValidationComponents(), awardData, exchange];
}
