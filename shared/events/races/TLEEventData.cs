namespace Corvane;

/// <summary>An event of games with a leaderboard.</summary>
public abstract class TLEEventData : EventData, IEventWithCost, IEventDataWithAnnounce, IEventDataWithLeaderboard, ITLEScheduleContext, IIslandEventData
{
    public Duration announceDuration = Duration.Days(2);

    /// <summary>The lives of the event, and how many of them a game costs.</summary>
    public ItemStack eventCurrencyCost;

    public EventCurrencyStockExchange exchange = new();

    /// <summary>Players of a leaderboard.</summary>
    public int bucketSize = 30;

    public LeaderboardAwardData awardData = new();
    public IslandData islandData = new();

    /// <summary>A video that continues a lost game.</summary>
    public AdvertisementDataBase? redeemAdvData;

    /// <summary>The video is offered until a game was continued so often.</summary>
    public int redeemAdvCountInLevel = 1;

    /// <summary>What it costs to go on: the first time, the second time... The last price stays.</summary>
    public FailRedeemData[] redeemData = [];

    public ItemStack EventCurrencyCost => eventCurrencyCost;
    public LeaderboardAwardData AwardData => awardData;
    public IslandData IslandData => islandData;
    public FailRedeemData[] RedeemData => redeemData;
    public ItemStockExchange.Offer[] Offers => exchange.Offers;
    public virtual int BasketSize => bucketSize;

    /// <summary>What the points of a game count after one, two and more that were won. Without them, they count double after any.</summary>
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

    public override IEnumerable<AssetReference> EnumerateAllAssets() => base.EnumerateAllAssets().Append(awardData.scoreSprite);

    public override IEnumerable<IDataValidate> GetValidationComponents() => [.. base.GetValidationComponents(), awardData, exchange];
}
