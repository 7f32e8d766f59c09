using Corvane.Modules;

namespace Corvane;

/// <summary>The player's progress in an event with a mini-game. Subclasses define the levels, and how a lost game can be continued.</summary>
/// <remarks>
/// Each game costs a life, which the player gets back after a victory. Several victories in a row, a streak, bring more points.
/// "TLE" stands for "time-limited event".
/// </remarks>
public abstract partial class TLEEventPromoProgress : ScheduledEventPromoProgress<TLEEventData>, IEventStageAwardsProgress, ISummarizedProgress,
    IProfileSaveHandler
{
    /// <summary>The awards for the stages of the current round.</summary>
    public List<ItemStack> CalculatedAwards { get; internal set; } = [];

    /// <summary>The score at which awards for stages were last given.</summary>
    public int LastAwardScore { get; internal set; }

    /// <summary>The value of <see cref="StreakCount"/> before its last change. Screens use it to animate the change.</summary>
    public int PreviousStreak { get; internal set; }

    /// <summary>How often the player has completed all stages and started a new round.</summary>
    public int AwardsIteration { get; internal set; }

    /// <summary>The number of victories in a row.</summary>
    public int StreakCount { get; internal set; }

    /// <summary>The id of the player's leaderboard. Null until the player's score reaches the first stage.</summary>
    public string? Leaderboard { get; internal set; }

    public bool LastGameWon => StreakCount > 0;

    /// <summary>Whether the server must call <see cref="Validate"/> when the player connects.</summary>
    /// <remarks>
    /// By default, only an interrupted game is a reason. Subclasses override this to add other reasons, such as a damaged level, and
    /// <see cref="NeedValidateProgress"/> to change which interrupted games count.
    /// </remarks>
    internal override bool NeedValidate => NeedValidateProgress;

    /// <summary>Whether an interrupted game must be counted as lost. By default, that is only necessary if it ends a streak of victories.</summary>
    /// <remarks>A victory resets the number of tries, and a defeat the streak. So if the player has both, the last game was never finished.</remarks>
    protected virtual bool NeedValidateProgress => TriesCount >= 1 && StreakCount > 0;

    /// <summary>Computes the points for a victory.</summary>
    /// <param name="gameScore">The points that the player has reached in the game.</param>
    /// <param name="gameStreak">The number of victories in a row before this game.</param>
    /// <returns>The points without and with the bonus for victories in a row.</returns>
    public virtual (int LevelScore, int ScoreWithStreak) CountScore(int gameScore, int gameStreak) =>
        (gameScore, gameStreak > 0 ? WalletMath.Multiply(gameScore, 2) : gameScore);

    public override void OnCreate()
    {
        CalculateAwards();
        base.OnCreate();
    }

    public override void OnAddedInModule()
    {
        base.OnAddedInModule();
        // Sets the player's lives to the starting amount.
        EventWithCostHelper.OnAddedProgressInModule(Data, this);
    }

    /// <summary>Counts an interrupted game as lost, which ends the streak of victories. That also applies after a lost connection.</summary>
    public override void Validate(bool reconnecting) => BreakStreak();

    /// <summary>Starts a game and takes its price, a life.</summary>
    public virtual void StartMinigame(Promotions.StartMinigameResponse response)
    {
        // Must be checked before the game takes a life.
        bool canRestoreExtraLife = IsEventCurrencyOverLimit();
        SpendLife();
        TriesCount++;
        ResetRedeemIndex();

        response.LastGameWon = LastGameWon;
        response.Seed = Seed;
        response.CurrentLevelIndex = CurrentLevelIndex;
        response.PlayerStage = CurrentStage;
        response.CanRestoreExtraLife = canRestoreExtraLife;
    }

    /// <summary>Ends a game. After a victory, the player gets points, moves on to the next level, and gets back the life that the game has cost.</summary>
    /// <param name="gameScore">The points that the player has reached in the game.</param>
    /// <param name="levelIndex">The index of the level that was played.</param>
    /// <param name="result">The way in which the game has ended.</param>
    /// <param name="canRestoreExtraLife">The value that the client received in the response of <see cref="StartMinigame"/>.</param>
    /// <param name="response">Receives the scores and awards.</param>
    public async Task FinishMinigame(int gameScore, int levelIndex, Promotions.CompleteMinigame.Result result, bool canRestoreExtraLife,
        Promotions.CompleteMinigameResponse response)
    {
        response.LastScore = response.CurrentScore = Score;
        if (result != Promotions.CompleteMinigame.Result.Win)
        {
            BreakStreak();
            OnLevelFail(levelIndex);
            return;
        }

        // From 1 to 99: river races need a positive seed.
        Seed = RNG.Instance.Range(1, 100);
        // The order matters: the points can depend on the level that was played, and the choice of the next level on the streak.
        PreviousStreak = StreakCount++;
        (response.LevelScore, response.LevelScoreWithStreak) = CountScore(gameScore, PreviousStreak);
        SetLevel(WalletMath.Add(levelIndex, 1));
        TriesCount = 0;
        ReturnLife(canRestoreExtraLife);
        await AddScore(response.LevelScoreWithStreak, response);
    }

    /// <summary>Called after a defeat, and when the player has given up. Subclasses can prepare another level. By default, the level stays the same.</summary>
    /// <param name="levelIndex">The index of the level that was played.</param>
    public virtual void OnLevelFail(int levelIndex)
    {
    }

    internal override void Repair()
    {
        base.Repair();
        RepairAwards();
    }

    /// <summary>Sets the id of the run for progress that was stored by an older version of the game.</summary>
    internal void MigrateGuid() => guid = FinishTime.Passed ? "" : Data.NearestSchedule.ToGuid(Data.itemId);

    void BreakStreak()
    {
        PreviousStreak = StreakCount;
        StreakCount = 0;
    }
}
