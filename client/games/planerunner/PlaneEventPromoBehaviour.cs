using Corvane.Events;
using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Gui.Games;
using Corvane.Tutorials;

namespace Corvane.Games;

/// <summary>The client side of the event with river races, in which a plane flies low over the river.</summary>
/// <remarks>
/// The window is black between the event's main screen and the race, so that the farm stays hidden: <see cref="LeaveMainScreen"/> darkens it,
/// <see cref="PlayLevel"/> shows the race when it is loaded, and <see cref="PlayMinigame"/> shows the farm again if no race has started.
/// </remarks>
public sealed class PlaneEventPromoBehaviour(PlaneEventData data) : TLEEventPromoBehaviour(data)
{
    static readonly Lkey LostRace = "The game closed during a race. The race and its can of fuel are lost.";
    static readonly Lkey LostStreak = "The game closed during a race. The race, its can of fuel and the double points are lost.";

    public override TutorialId IntroTutorialId => TutorialId.PlaneMiniGameIntroTutorial;

    /// <summary>The price for continuing a race after a crash, or null if that isn't possible.</summary>
    public FailRedeemData? PriceToContinue => CanContinue ? CurrentRedeemData : null;

    /// <summary>Whether a race can go on after a crash. When the event's time is up, the race may still count, but can only go on for free.</summary>
    bool CanContinue => CanCount && (IsOpen || Progress!.IsFreeRedeem);

    public override Task TryStartStreakTutorial() => PlaneMiniGameTutorial.TryStartDoubleScore(this);

    public override Task StartLeaderboardTutorial(MinigamesMainScreen.Data data) => PlaneMiniGameTutorial.StartLeaderboard(data);

    public override Task StartStageAwardTutorial() => PlaneMiniGameTutorial.StartStageAward();

    public override void ShowTipsScreen() => ScreenController.Screen<PlaneMiniGameTipsScreen>().Show().Forget();

    public override Task ShowStageAward(Promotions.CompleteMinigameResponse response) =>
        MiniGameAwardScreen.HasChoice(response)
            ? ScreenController.Screen<PlaneMiniGameAwardScreen>().Show(new MiniGameAwardScreen.Gift(response, Host)).WaitForClose()
            : base.ShowStageAward(response);

    public override AnalyticsEvent CreateOnBuyLifeAnalyticsEvent(int amount) =>
        AnalyticsEvent.PlaneMiniGameBuyLifeTicket(Progress!.CurrentLevelIndex, Progress.CurrentStage, Data.itemId, amount, Progress.AnalyticsGuidJson);

    public override Task ShowLossMessage() => Storage.Player().ShowLossMessage(LostRace, LostStreak, Progress?.guid);

    /// <summary>Called when a race is over, however it has ended.</summary>
    public static void EndRace() => Storage.Player().End();

    public override Task<UIScreen?> ShowMainScreen(PromoView.Data? data)
    {
        ScreenController.Instance.PreloadScreens(typeof(PlaneMiniGameScreen)).Forget();
        LoadRiver().Forget();
        return base.ShowMainScreen(data);
    }

    /// <summary>Makes the window black. Does nothing if the player needs more lives first, because these are sold on another screen.</summary>
    public override Task LeaveMainScreen() => CanPlayEvent ? ScreenController.Fade.FadeOut() : Task.CompletedTask;

    public override async Task<bool> PlayMinigame()
    {
        bool hasFlown = false;
        try
        {
            hasFlown = await base.PlayMinigame();
            return hasFlown;
        }
        finally
        {
            // LeaveMainScreen may have made the window black. If no race has started, for example because the event is over, the farm must appear again.
            if (!hasFlown)
                await ScreenController.Fade.FadeIn();
        }
    }

    protected override Task StartIntroTutorial() => PlaneMiniGameTutorial.TryStartIntro();

    /// <summary>Plays a race. The life that the race costs is spent at the start, but only if the race could be loaded.</summary>
    protected override async Task<bool> PlayLevel()
    {
        bool isReady = false;
        PlaneMiniGameScreen? screen = null;
        await ScreenController.Fade.Over(async () =>
        {
            isReady = await Prepare();
            if (isReady)
                screen = await StartRace();
        });
        // The message couldn't be seen earlier, because the window was black.
        if (!isReady)
            await MessageBoxPopup.ShowMessage(GlobalKeys.BundleErrorMessage);
        if (screen == null)
            return false;
        await screen;
        return true;
    }

    /// <summary>Loads the river and checks the track, before the race costs a life. Returns false if one of these steps fails.</summary>
    Task<bool> Prepare() => Guard.RunAsync(async () =>
    {
        using (ScreenController.LockScreen())
            await LoadRiver();
        CheckTrack();
    });

    /// <summary>Pays a life and opens the race. Returns its screen, or null if the event has ended in the meantime.</summary>
    async Task<PlaneMiniGameScreen?> StartRace()
    {
        var race = await Send(new Promotions.StartMinigame { data = Data });
        if (race == null)
            return null;
        Storage.Player().Begin(Progress!.guid, race.LastGameWon);
        return await ScreenController.Screen<PlaneMiniGameScreen>().Show(new PlaneMiniGameScreen.StartRaceData(race, this));
    }

    /// <summary>Generates the track of the next race and discards it. Throws an exception if the content doesn't allow that.</summary>
    void CheckTrack()
    {
        if (Progress is { } progress)
            new PlaneLevelFetcher(PlaneMiniGameConfig.Instance!.chainLevelGenerator).Start(
                new() { Seed = progress.Seed, CurrentLevelIndex = progress.CurrentLevelIndex, PlayerStage = progress.CurrentStage });
    }

    static Task LoadRiver() => Task.WhenAll(RaceScenery.Load(), AirPlaneMiniGame.Load());

    /// <summary>The last race. If the game closes before <see cref="EndRace"/>, <see cref="ShowLossMessage"/> later reports that it was lost.</summary>
    sealed class Storage : LocalStorage.LocalStorageData<PlaneEventPromoBehaviour, BegunRound>;
}
