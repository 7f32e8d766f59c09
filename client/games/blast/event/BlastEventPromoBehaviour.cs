using Corvane.Events;
using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Gui.Games;
using Corvane.Shell;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Games;

/// <summary>The client side of The Great Sort, the event of the tile puzzle: what is special about its rounds, tutorials and awards.</summary>
/// <remarks>The base class sells lives, opens the event's main screen and determines the results on the leaderboard.</remarks>
public sealed class BlastEventPromoBehaviour(BlastEventData data) : TLEEventPromoBehaviour(data)
{
    static readonly Lkey LostRound = "The game closed during a round. The round and its gloves are lost.";
    static readonly Lkey LostStreak = "The game closed during a round. The round, its gloves and your run of wins are lost.";

    public new BlastEventData Data => (BlastEventData)base.Data;

    public new BlastEventPromoProgress? Progress => base.Progress as BlastEventPromoProgress;

    /// <summary>Whether the player had more lives than the limit when the round started. A win then returns its life even if the lives are full.</summary>
    public bool CanRestoreExtraLife { get; private set; }

    public override Lkey<int> LevelName => BlastProgressPanelView.Round;

    public override bool GoesOnAfterLoss => Data.changeLevelOnFail;

    public override TutorialId IntroTutorialId => TutorialId.BlastEventIntro;

    public override Task StartGameTutorial() => BlastEventTutorial.StartGameTutorial(this);

    public override Task TryStartStreakTutorial() => BlastEventTutorial.TryStartStreakTutorial(this);

    public override Task StartLeaderboardTutorial(MinigamesMainScreen.Data data) => BlastEventTutorial.StartLeaderboard(data, Data);

    public override Task StartStageAwardTutorial() => BlastEventTutorial.StartStageAwardTutorial(Data);

    public override Task ShowLossMessage() =>
        Progress is { blastLevel.IsWon: true } ? Task.CompletedTask : Storage.Player().ShowLossMessage(Progress?.guid, LostRound, LostStreak);

    public override void ShowTipsScreen() => ScreenController.Screen<BlastEventTipScreen>().Show().Forget();

    public override Task ShowStageAward(Promotions.CompleteMinigameResponse response) =>
        MiniGameAwardScreen.HasChoice(response)
            ? ScreenController.Screen<BlastEventAwardScreen>().Show(new MiniGameAwardScreen.Gift(response, Host)).WaitForClose()
            : base.ShowStageAward(response);

    public override AnalyticsEvent CreateOnBuyLifeAnalyticsEvent(int amount) => AnalyticsEvent.BlastMiniGameBuyLifeTicket(
        Progress!.CurrentLevelIndex, Progress.CurrentStage, Progress.blastLevel?.data.itemId ?? ItemId.None, amount, Progress.AnalyticsGuidJson);

    /// <summary>Plays the next round, which costs a life. If the program closed before the player got the last win's rewards, gives those instead.</summary>
    public override async Task<bool> PlayMinigame() => IsOpen && Progress is { blastLevel.IsWon: true } ? await PlayLevel() : await base.PlayMinigame();

    protected override Task StartIntroTutorial() => BlastEventTutorial.TryStartIntro();

    /// <summary>Plays a round, then shows its result on the event's main screen. The life for the round is spent when it starts.</summary>
    /// <returns>Always true: a round was played, whether it was won or lost.</returns>
    protected override async Task<bool> PlayLevel()
    {
        CanRestoreExtraLife = Progress!.IsEventCurrencyOverLimit();
        // If the program closed after a win, that round is completed now, so no new one is started and paid for.
        bool isAlreadyWon = Progress.blastLevel is { IsWon: true };
        var start = isAlreadyWon ? null : await Send(new Promotions.StartMinigame { data = Data });
        if (start != null)
            Storage.Player().Begin(Progress.guid, start.LastGameWon);

        // Until the result has been shown, clicks don't reach the town and no screen opens automatically.
        using var world = WorldController.Instance!.Lock();
        using var quiet = AutoScreenSystem.Lock();
        // The backdrop covers the town while screens change.
        using var yard = YardBackdrop.Show();
        var result = await ShowRound(start);
        // After a win, the camera moves to the sorting yard. It returns when the main screen has opened.
        using var animation = result is { gameIsWon: true } ? await RoundWonAnimation.Begin() : null;
        if (result is { gameIsWon: true })
        {
            // The town is visible behind the score.
            YardBackdrop.Hide();
            await ScreenController.Screen<BlastEventWinScreen>().Show(new BlastEventWinScreen.Data(result, Data)).WaitForClose();
        }
        await ShowScreenWithGameResult(result?.response);
        return true;
    }

    /// <summary>Shows the board until the round has ended.</summary>
    /// <param name="start">The response to the start of the round, or null if the round was won before a restart.</param>
    /// <returns>The result, or null if the event ended too early for the round to count.</returns>
    async Task<BlastEventScreen.GameResult?> ShowRound(Promotions.StartMinigameResponse? start)
    {
        var result = await ScreenController.Screen<BlastEventScreen>().Show((this, start)).WaitForResult<BlastEventScreen, BlastScreen.GameResult?>();
        return (BlastEventScreen.GameResult?)result;
    }

    /// <summary>Marks the round as ended, so that the player isn't told later that it was lost.</summary>
    public static void EndRound() => Storage.Player().End();

    sealed class Storage : LocalStorage.LocalStorageData<BlastEventPromoBehaviour, BegunRound>;
}
