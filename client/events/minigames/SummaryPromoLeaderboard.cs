using Corvane.Gui.Events;

namespace Corvane.Events;

/// <summary>The final leaderboard of an event that is over.</summary>
public sealed class SummaryPromoLeaderboard(TLE.TLELeaderboard? leaderboard, TLEEventData eventData) : IPromoLeaderboard
{
    public bool HasLeaderboard => leaderboard != null;
    public TLE.TLELeaderboard? Leaderboard => leaderboard;
    public bool IsActiveTimeRange => false;
    public LString EmptyRatingHeader => eventData.caption;
    public LeaderboardAwardData AwardData => eventData.awardData;

    public int RatingOffsetForPlayer(string? playerId) => 0;

    // No later leaderboard will be compared with this one.
    public void SaveLeaderboard() { }
}

/// <summary>The icon that opens the final leaderboard of an event. It stays on the main screen until the game is restarted.</summary>
public sealed class SummaryPromoIconMediator(TLEEventData eventData, TLE.TLELeaderboard? leaderboard) : IPromoIconMediator
{
    static readonly Lkey Results = "Results";

    readonly SummaryPromoLeaderboard _leaderboard = new(leaderboard, eventData);

    public PromoBehaviour? Behaviour => null;
    public PromoData Config => eventData;
    public TimeRange? TimeRange => null;
    public ItemId TargetItemId => ItemId.None;

    public PromoIconState GetState() => new(eventData.icon.guid, Results);

    public Task Click() => MinigamesMainScreen.ShowScreen(eventData, MinigamesMainScreen.Data.ForLeaderboard(_leaderboard));
}
