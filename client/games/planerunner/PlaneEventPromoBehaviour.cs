using Corvane.Gui.Events;
using Corvane.Events;
using Corvane.Gui;
using Corvane.Gui.Games;
using Corvane.Modules;
using Corvane.Tutorials;

namespace Corvane.Games;

/// <summary>The event of plane races on the player's side.</summary>
public sealed class PlaneEventPromoBehaviour(PlaneEventData data) : TLEEventPromoBehaviour(data)
{
    public override TutorialId IntroTutorialId => TutorialId.PlaneMiniGameIntroTutorial;

    public override bool CanStartIntroTutorial => MiniGameTutorial.CanStartIntro(this);

    public override bool TryStartIntroTutorial()
    {
        if (!CanStartIntroTutorial)
            return false;
        PlaneMiniGameTutorial.TryStartIntro().Forget();
        return true;
    }

    public override Task TryStartStreakTutorial() => PlaneMiniGameTutorial.TryStartDoubleScore(this);

    public override Task StartLeaderboardTutorial(MinigamesMainScreen.Data data) => PlaneMiniGameTutorial.StartLeaderboard(data);

    public override Task StartStageAwardTutorial() => PlaneMiniGameTutorial.StartStageAward();

    public override void ShowTipsScreen() => ScreenController.Screen<PlaneMiniGameTipsScreen>().Show().Forget();

    public override Task ShowStageAward(Promotions.CompleteMinigameResponse response) =>
        MiniGameAwardScreen.HasChoice(response) ? ScreenController.Screen<PlaneMiniGameAwardScreen>().Show(response).WaitForClose() : base.ShowStageAward(response);

    public override AnalyticsEvent CreateOnBuyLifeAnalyticsEvent(int amount) =>
        AnalyticsEvent.PlaneMiniGameBuyLifeTicket(Progress!.CurrentLevelIndex, Progress.CurrentStage, Data.itemId, amount, Progress.AnalyticsGuidJson);

    /// <summary>While the player looks at the event, its river is loaded.</summary>
    public override Task<UIScreen?> ShowMainScreen(PromoView.Data? data)
    {
        ScreenController.Instance.PreloadScreens(typeof(PlaneMiniGameScreen)).Forget();
        LoadRiver().Forget();
        return base.ShowMainScreen(data);
    }

    /// <summary>A race costs a life from its beginning on. One that can't be flown costs nothing.</summary>
    protected override async Task<bool> PlayLevel()
    {
        try
        {
            using (ScreenController.LockScreen())
                await LoadRiver();
            var (track, progress) = (new PlaneLevelFetcher(PlaneMiniGameConfig.Instance!.chainLevelGenerator), Progress!);
            track.Start(new() { Seed = progress.Seed, CurrentLevelIndex = progress.CurrentLevelIndex, PlayerStage = progress.CurrentStage });
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
            await MessageBoxPopup.ShowMessage(GlobalKeys.BundleErrorMessage);
            return false;
        }
        if (await Send(new Promotions.StartMinigame { data = Data }) is not { } race)
            return false;
        await ScreenController.Screen<PlaneMiniGameScreen>().Show(new PlaneMiniGameScreen.StartRaceData(race, this)).WaitForClose();
        return true;
    }

    static Task LoadRiver() => Task.WhenAll(RaceScenery.Load(), AirPlaneMiniGame.Load());
}
