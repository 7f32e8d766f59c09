namespace Corvane.Gui.Games;

// The rewards of the day, which players get for winning rounds.
public sealed partial class BlastStartScreen
{
    /// <summary>The daily rewards of the last round, or null if there was none. Counters leave the rewards out until the player has seen them.</summary>
    BlastRoundRewards? _previousGameResult;

    public BlastDailyView DailyView { get; } = new();

    /// <summary>Whether one of the first two tutorials of the sorting yard is in progress. The daily rewards are hidden during that time.</summary>
    public static bool TutorInProgress => Modules.Tutorial.InstanceReadonly.AnyInProgress(TutorialId.Blast, TutorialId.BlastChest);

    /// <summary>Whether new daily rewards can be won, because a new day has begun since the player last closed this screen.</summary>
    public static bool HasNewDaily => Blast.InstanceReadonly.DailyUnlocked && GameTime.CorrectPastDay(Storage.Player().day) < Today;

    static int Today => GameTime.CurrentDay(GameTime.timezone);

    /// <summary>Shows the daily rewards, which were hidden during the first tutorials.</summary>
    public async Task ShowDaily()
    {
        SetDailyVisible(true);
        await Motions.Pop(DailyView).Ended;
        await PlayDailyAnim();
    }

    /// <summary>Animates the daily rewards that the last round has unlocked or given.</summary>
    public Task PlayDailyAnim() => _previousGameResult?.Play() ?? Task.CompletedTask;

    protected internal override async Task OnClose()
    {
        Storage.Player().day = Today;
        Utils.Take(ref _previousGameResult)?.Dispose();
        await base.OnClose();
    }

    /// <summary>Shows the daily rewards as they were before the last round, if any. <see cref="PlayDailyAnim"/> then animates what it has changed.</summary>
    void SetupDaily(BlastEcoScreen.GameResult? gameResult)
    {
        _previousGameResult?.Dispose();
        _previousGameResult = gameResult == null ? null : new(this, gameResult);
        DailyView.Setup(locked: gameResult?.unlockReward != null, previous: gameResult?.IsWon == true);
        SetDailyVisible(!TutorInProgress);
    }

    void SetDailyVisible(bool isVisible)
    {
        DailyView.Object.Active = isVisible;
        _ruby.Object.Active = isVisible && Blast.InstanceReadonly.DailyUnlocked;
    }
}
