namespace Corvane;

/// <summary>A time-limited event (TLE) with a mini-game, such as the river race. Players collect points in its games and compete on leaderboards.</summary>
/// <remarks>
/// <para>The event takes place on an island in the town's bay. Its games cost lives, a currency that refills over time.</para>
/// <para>Content files set the fields. Interfaces need most of the properties that only return a field.</para>
/// </remarks>
public abstract class TLEEventData : EventData, IEventWithCost, IEventDataWithAnnounce, IEventDataWithLeaderboard, ITLEScheduleContext, IIslandEventData
{
    /// <summary>The time before the start of the event in which players already see that it is coming.</summary>
    public Duration announceDuration = Duration.Days(2);

    /// <summary>The price of one game. It is paid in lives, the event's own currency.</summary>
    public ItemStack eventCurrencyCost;

    /// <summary>The price of additional lives, and how they refill.</summary>
    public EventCurrencyStockExchange exchange = new();

    /// <summary>The maximum number of players on one leaderboard.</summary>
    public int bucketSize = 30;

    /// <summary>The awards for the player's score, and for the final rank on the leaderboard.</summary>
    public LeaderboardAwardData awardData = new();

    /// <summary>The appearance of the island while the event is running.</summary>
    public IslandData islandData = new();

    // Players can continue a lost game: for a price or, if there is one, for a rewarded video. Many names say "redeem" for this.

    /// <summary>The rewarded video that lets the player continue a lost game, or null.</summary>
    public AdvertisementDataBase? redeemAdvData;

    /// <summary>How often a game can be continued before the rewarded video is no longer offered. Paid continuations count, too.</summary>
    public int redeemAdvCountInLevel = 1;

    /// <summary>The prices for continuing a lost game the first time, the second time, and so on. The last one applies to all further continuations.</summary>
    public FailRedeemData[] redeemData = [];

    public FailRedeemData[] RedeemData => redeemData;

    /// <summary>The factors for a game's points after one, two and more wins in a row. Empty for the river race, which doubles them after any win.</summary>
    public virtual IReadOnlyList<float> StreakRewardCoef => [];

    // Lives

    public ItemStack EventCurrencyCost => eventCurrencyCost;

    /// <summary>The offers of additional lives.</summary>
    public ItemStockExchange.Offer[] Offers => exchange.Offers;

    /// <summary>Returns a stack of lives.</summary>
    public ItemStack GetEventCurrencyCost(int amount) => eventCurrencyCost.WithAmount(amount);

    /// <summary>Returns the lives with which the player starts the event.</summary>
    public ItemStack GetCurrencyAmountOnStart() => GetEventCurrencyCost(exchange.GetCurrencyAmountOnStart);

    public EventCurrencyStockExchange GetStockExchangeInfo() => exchange;

    /// <summary>Returns the price of a currency and how it refills, or null if the currency isn't that of this event.</summary>
    public virtual IStockExchangeInfo? Exchange(EventCostItem currency) => currency.itemId == eventCurrencyCost.itemId ? exchange : null;

    // Schedule

    public virtual Duration AnnounceDuration => announceDuration;

    /// <summary>None, because the event only runs at the times in <see cref="ScheduleData"/>.</summary>
    public override ScheduleInfo DefaultSchedule => ScheduleInfo.None;

    /// <inheritdoc/>
    public virtual bool IsAnnounceTime(ScheduleId id) => ScheduleExtensions.IsAnnounceTime(id, this);

    /// <inheritdoc/>
    public virtual IEnumerable<TLEScheduleInfo> Schedule(Timestamp from, Timestamp end) => itemId.GetTLESchedules(from, end);

    public override Requirement? GetRequirement(ScheduleId id) => base.GetRequirement(id) + ScheduleExtensions.GetRequirement(id, this);

    // Leaderboard, awards and appearance

    public virtual int BasketSize => bucketSize;

    public LeaderboardAwardData AwardData => awardData;
    public IslandData IslandData => islandData;

    /// <summary>False, because the main screen's button for offers doesn't open events.</summary>
    public override bool ShowOnMainScreen => false;

    public override IEnumerable<AssetReference> EnumerateAllAssets() => base.EnumerateAllAssets().Append(awardData.ScoreSprite);

    public override IEnumerable<IDataValidate> GetValidationComponents() => [.. base.GetValidationComponents(), awardData, exchange];
}
