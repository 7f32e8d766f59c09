using Corvane.Modules;

namespace Corvane;

// The start and the end of a game. Each game costs a life, which the player gets back after a victory. Several victories in a row, a streak, bring more
// points. A game that was never finished, for example after a crash, counts as lost when the player comes back.
public abstract partial class TLEEventPromoProgress
{
    /// <summary>The factor for the points of a victory directly after another one. Subclasses can replace it in <see cref="CountScore"/>.</summary>
    public const int StreakFactor = 2;

    public bool LastGameWon => StreakCount > 0;

    /// <summary>Whether the server must call <see cref="Validate"/> when the player connects.</summary>
    /// <remarks>Here, only an interrupted game is a reason. Subclasses can add others, such as a damaged level.</remarks>
    internal override bool NeedValidate => NeedValidateProgress;

    /// <summary>Whether an interrupted game must be counted as lost. By default, that is only necessary if it ends a streak of victories.</summary>
    /// <remarks>A victory resets the number of tries, and a defeat the streak. So if the player has both, the last game was never finished.</remarks>
    protected virtual bool NeedValidateProgress => TriesCount >= 1 && StreakCount > 0;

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

    /// <summary>Ends a game, and reports it to the quests that count games.</summary>
    /// <param name="gameScore">The points that the player has reached in the game. They only count after a victory.</param>
    /// <param name="levelIndex">The index of the level that was played.</param>
    /// <param name="result">The way in which the game has ended.</param>
    /// <param name="canRestoreExtraLife">The value that the client received in the response of <see cref="StartMinigame"/>.</param>
    /// <param name="response">Receives the scores and awards.</param>
    public async Task FinishMinigame(int gameScore, int levelIndex, Promotions.CompleteMinigame.Result result, bool canRestoreExtraLife,
        Promotions.CompleteMinigameResponse response)
    {
        response.LastScore = response.CurrentScore = Score;
        int scoreBefore = ScoreWithIterations;
        bool isFirstTry = TriesCount == 1, isWon = result == Promotions.CompleteMinigame.Result.Win;
        if (isWon)
        {
            WinLevel(gameScore, levelIndex, response);
            ReturnLife(canRestoreExtraLife);
            await AddScore(response.LevelScoreWithStreak, response);
        }
        else
        {
            BreakStreak();
            OnLevelFail(levelIndex);
        }
        Module.DispatchServerEvent(new Promotions.MinigameCompleted(ScoreWithIterations - scoreBefore, isFirstTry, isWon));
    }

    /// <summary>Computes the points for a victory.</summary>
    /// <param name="gameScore">The points that the player has reached in the game.</param>
    /// <param name="gameStreak">The number of victories in a row before this game.</param>
    /// <returns>The points without and with the bonus for victories in a row.</returns>
    public virtual (int LevelScore, int ScoreWithStreak) CountScore(int gameScore, int gameStreak) =>
        (gameScore, gameStreak > 0 ? WalletMath.Multiply(gameScore, StreakFactor) : gameScore);

    /// <summary>Called after a defeat, and when the player has given up. Subclasses can prepare another level. By default, the level stays the same.</summary>
    /// <param name="levelIndex">The index of the level that was played.</param>
    public virtual void OnLevelFail(int levelIndex)
    {
    }

    /// <summary>Computes the points for a victory, and moves on to the next level.</summary>
    void WinLevel(int gameScore, int levelIndex, Promotions.CompleteMinigameResponse response)
    {
        // From 1 to 99: river races need a positive seed.
        Seed = RNG.Instance.Range(1, 100);
        PreviousStreak = StreakCount;
        StreakCount++;
        // Before the next level is chosen, because the points can depend on the level that was played.
        (response.LevelScore, response.LevelScoreWithStreak) = CountScore(gameScore, PreviousStreak);
        // The choice can depend on the new streak.
        SetLevel(WalletMath.Add(levelIndex, 1));
        TriesCount = 0;
    }

    void BreakStreak()
    {
        PreviousStreak = StreakCount;
        StreakCount = 0;
    }
}
