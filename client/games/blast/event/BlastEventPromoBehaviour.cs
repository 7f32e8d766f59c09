using Corvane.Events;
using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Gui.Games;
using Corvane.Shell;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Games;

/// <summary>The client side of The Great Sort, the event of the tile puzzle: what is special about its rounds, tutorials and awards.</summary>
/// <remarks>The base class sells lives, which players know as gloves. It opens the event's main screen and determines the results on the leaderboard.</remarks>
public sealed class BlastEventPromoBehaviour(BlastEventData data) : TLEEventPromoBehaviour(data)
{
    static readonly Lkey LostRound = "The game closed during a round. The round and its gloves are lost.";
    static readonly Lkey LostStreak = "The game closed during a round. The round, its gloves and your run of wins are lost.";

    public new BlastEventData Data => (BlastEventData)base.Data;

    public new BlastEventPromoProgress? Progress => base.Progress as BlastEventPromoProgress;

    /// <summary>Whether a win returns its life even if the lives are full. True if the player had more lives than the limit before the round.</summary>
    public bool CanRestoreExtraLife { get; private set; }

    /// <summary>Whether the program closed between the last win and its rewards. That round is completed before a new one can start.</summary>
    bool HasUnclaimedWin => Progress is { blastLevel.IsWon: true };

    public override Lkey<int> LevelName => BlastProgressPanelView.Round;

    public override bool GoesOnAfterLoss => Data.changeLevelOnFail;

    public override TutorialId IntroTutorialId => TutorialId.BlastEventIntro;

    public override Task StartGameTutorial() => BlastEventTutorial.StartGameTutorial(this);

    public override Task TryStartStreakTutorial() => BlastEventTutorial.TryStartStreakTutorial(this);

    public override Task StartLeaderboardTutorial(MinigamesMainScreen.Data data) => BlastEventTutorial.StartLeaderboard(data, Data);

    public override Task StartStageAwardTutorial() => BlastEventTutorial.StartStageAwardTutorial(Data);

    public override Task ShowLossMessage() => HasUnclaimedWin ? Task.CompletedTask : Storage.Player().ShowLossMessage(LostRound, LostStreak, Progress?.guid);

    public override void ShowTipsScreen() => ScreenController.Screen<BlastEventTipScreen>().Show().Forget();

    public override Task ShowStageAward(Promotions.CompleteMinigameResponse response) =>
        MiniGameAwardScreen.HasChoice(response)
            ? ScreenController.Screen<BlastEventAwardScreen>().Show(new MiniGameAwardScreen.Gift(response, Host)).WaitForClose()
            : base.ShowStageAward(response);

    public override AnalyticsEvent CreateOnBuyLifeAnalyticsEvent(int amount) => AnalyticsEvent.BlastMiniGameBuyLifeTicket(
        Progress!.CurrentLevelIndex, Progress.CurrentStage, Progress.blastLevel?.data.itemId ?? ItemId.None, amount, Progress.AnalyticsGuidJson);

    /// <summary>Plays the next round, or completes an unclaimed win. Only a new round needs a life, which the base class offers if necessary.</summary>
    public override async Task<bool> PlayMinigame() => IsOpen && HasUnclaimedWin ? await PlayLevel() : await base.PlayMinigame();

    /// <summary>Marks the round as ended, so that the player isn't told later that it was lost. Called before the round is completed.</summary>
    public static void MarkRoundAsEnded() => Storage.Player().End();

    protected override Task StartIntroTutorial() => BlastEventTutorial.TryStartIntro();

    /// <summary>Plays a round, or completes an unclaimed win. Then shows the result on the event's main screen.</summary>
    /// <returns>Always true: a round was played, whether it was won or lost.</returns>
    protected override async Task<bool> PlayLevel()
    {
        // This must be read before the round costs a life.
        CanRestoreExtraLife = Progress!.IsEventCurrencyOverLimit();
        // The round of an unclaimed win was started and paid for before the program closed.
        var start = HasUnclaimedWin ? null : await Send(new Promotions.StartMinigame { data = Data });
        if (start != null)
            Storage.Player().Begin(Progress.guid, start.LastGameWon);

        // Until the result has been shown, clicks don't reach the town and no screen opens automatically.
        using var world = WorldController.Instance!.Lock();
        using var quiet = AutoScreenSystem.Lock();
        // The backdrop covers the town while screens change.
        using var backdrop = YardBackdrop.Show();
        var board = await ScreenController.Screen<BlastEventScreen>().Show((this, start));
        // Null if the event has ended too early for the round to count.
        var result = (BlastEventScreen.GameResult?)await board;
        if (result is { gameIsWon: true })
            await ShowWin(result, backdrop);
        else
            await ShowScreenWithGameResult(result?.response);
        return true;
    }

    /// <summary>Shows the score in front of the town, and then the event's main screen.</summary>
    async Task ShowWin(BlastEventScreen.GameResult result, YardBackdrop backdrop)
    {
        // Moves the camera to the sorting yard until the main screen has opened.
        using var animation = await RoundWonAnimation.Begin();
        backdrop.Dispose(); // Reveals the town. When the caller disposes the backdrop again, that does nothing.
        await ScreenController.Screen<BlastEventWinScreen>().Show(new BlastEventWinScreen.Data(result, Data)).WaitForClose();
        await ShowScreenWithGameResult(result.response);
    }

    /// <summary>The last round. If the program closes before <see cref="MarkRoundAsEnded"/>, <see cref="ShowLossMessage"/> later reports the loss.</summary>
    sealed class Storage : LocalStorage.LocalStorageData<BlastEventPromoBehaviour, BegunRound>;
}
