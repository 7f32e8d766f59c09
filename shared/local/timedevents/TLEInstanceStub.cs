/*
 * Keeps the properties of one event in memory and puts its players on leaderboards. The scheduler
 * holds the leaderboards of all events, so each lookup goes through it and nothing is cached here.
 * Registration picks or creates a leaderboard, and storing the player's score there writes the
 * leaderboard's file.
 */
using System.Text;
using Corvane.Contracts;

namespace Corvane;

/// <summary>A timed event of a game without a backend. See <see cref="TLESchedulerStub"/>.</summary>
public sealed class TLEInstanceStub(TLESchedulerStub scheduler, TLEInstanceProperties properties) : ITLEInstance
{
    public string Id => Properties.Id!;

    public TLEInstanceProperties Properties { get; private set; } = properties;

    public DateTime End => Properties.StartTime + Properties.Duration;

    /// <summary>
    /// Both ends count: an event that starts at 12:00 and lasts two hours is valid at 12:00 and
    /// still at 14:00.
    /// </summary>
    public bool IsValid(DateTime pivotTime) => Properties.StartTime <= pivotTime && pivotTime <= End;

    public Task<TLEInstanceProperties> GetProperties(CancellationToken cancellation = default) => Task.FromResult(Properties);

    /// <summary>
    /// Changes only the memory. The scheduler's UpdateTLE writes the file before it calls this.
    /// </summary>
    public void Update(TLEInstanceProperties value) => Properties = value;

    public Task<ITLELeaderboard> RegisterPlayer(
        uint tier, TLEPlayerScore playerScore, string? jsonPayload, CancellationToken cancellation = default) =>
        RegisterPlayer(new()
        {
            Tier = tier,
            PlayerScore = playerScore,
            BinaryPayload = jsonPayload == null ? null : Encoding.UTF8.GetBytes(jsonPayload),
        }, cancellation);

    /// <summary>
    /// Adds a player to the first leaderboard with a free position, even if its tier isn't the requested one. A player who
    /// already has a leaderboard stays there.
    /// </summary>
    public Task<ITLELeaderboard> RegisterPlayer(PlayerRegistrationRequest request, CancellationToken cancellation = default)
    {
        var score = request.PlayerScore!;
        var leaderboards = scheduler.LeaderboardForEvent(Id);
        // The order matters: the player's own leaderboard is looked for before free positions, so
        // registering again doesn't add a second entry. If the size is 20 and each leaderboard has
        // 20 players, the next new player gets a new one with the requested tier.
        var leaderboard = Array.Find(leaderboards, leaderboard => leaderboard.Has(score.PlayerId!))
            ?? Array.Find(leaderboards, leaderboard => leaderboard.Count < Properties.RatingBasketSize)
            ?? scheduler.AddLeaderboard(Properties, request.Tier);
        // This adds a new player and writes the file, which AddLeaderboard doesn't do. For a known
        // player, it replaces the old score and payload.
        leaderboard.SetPlayerScoreAndData(score, request.BinaryPayload);
        return Task.FromResult<ITLELeaderboard>(leaderboard);
    }

    public Task<ITLELeaderboard?> GetTLELeaderboard(string leaderboardId, CancellationToken cancellation = default) =>
        scheduler.GetTLELeaderboard(leaderboardId, cancellation);

    public Task<IEnumerable<ITLELeaderboard>> GetTLELeaderboardList(int offset, int count, CancellationToken cancellation = default) =>
        Task.FromResult<IEnumerable<ITLELeaderboard>>([.. scheduler.Leaderboards]);
}
