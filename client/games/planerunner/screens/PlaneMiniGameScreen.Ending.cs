using Corvane.Games;
using Corvane.Modules;
using Corvane.Shell;

namespace Corvane.Gui.Games;

// How a race is interrupted, and how it ends.
public sealed partial class PlaneMiniGameScreen
{
    /// <summary>The player may fly on after a crash. Once the event is over that is no longer for sale.</summary>
    async Task OnFail()
    {
        var game = _game!;
        var race = game.RaceData;
        if (_race.EventBehaviour is not { CanCount: true, CurrentRedeemData: { } price } promo || !promo.IsOpen && !promo.Progress!.IsFreeRedeem)
        {
            await LeaveRace(AirPlaneMiniGame.RaceResult.Fail);
            return;
        }
        var data = new FailLevelPopup.Data(race.score, race.lastWon, game.RaceProgress, price, race.boughtLives, promo, RacePhoto.TakeCrash(game));
        var answer = await ScreenController.Screen<FailLevelPopup>().Show(data).WaitForResult<FailLevelPopup, LevelPopupButtonIds?>();
        if (_game != game)
            return;
        if (answer is LevelPopupButtonIds.Continue or LevelPopupButtonIds.ContinueAfterAds)
        {
            game.Redeem(price);
            if (answer == LevelPopupButtonIds.Continue)
                Begin();
            else
                AskToBegin(SwipeToContinueAds);
            return;
        }
        using (ScreenController.LockScreen())
            await game.PlaneFall();
        await LeaveRace(AirPlaneMiniGame.RaceResult.Fail);
    }

    /// <summary>The player wants to leave.</summary>
    async Task CancelRace()
    {
        if (_phase == Phase.Stands || _isTutorialActive || _game is not { } game)
            return;
        bool wasFlying = game.Plane.Place.X > 0;
        game.Pause();
        _phase = Phase.Stands;
        var data = new LeaveLevelPopup.Data(game.RaceProgress, game.RaceData.score, game.RaceData.lastWon, RacePhoto.TakeFlight(game));
        var answer = await ScreenController.Screen<LeaveLevelPopup>().Show(data).WaitForResult<LeaveLevelPopup, LevelPopupButtonIds?>();
        if (_game != game)
            return;
        if (answer == LevelPopupButtonIds.Leave)
            await LeaveRace(AirPlaneMiniGame.RaceResult.Quit);
        else
            AskToBegin(wasFlying ? SwipeToContinueAds : SwipeToContinue);
    }

    /// <summary>The plane is home. Its flags are safe before they are counted.</summary>
    async Task OnLineEnd()
    {
        _phase = Phase.Stands;
        _hud.Object.Active = _helpTextArea.Object.Active = false;
        _flags.Leave();
        SoundConfig.C.planeMiniGameWin.PlayOnceInMiniGame();
        var game = _game!;
        var sending = CompleteMinigame(AirPlaneMiniGame.RaceResult.Win);
        using (ScreenController.LockScreen())
            await game.PlaneLoop();
        if (_game != game)
            return;
        await ScreenController.Screen<PlaneMiniGameWinScreen>().Show(game.RaceData).WaitForClose();
        await Return(sending);
    }

    Task LeaveRace(AirPlaneMiniGame.RaceResult result)
    {
        SoundConfig.C.planeMiniGameFall.PlayOnceInMiniGame();
        return Return(CompleteMinigame(result));
    }

    /// <summary>Tells the server how the race has ended.</summary>
    /// <returns>What it has brought. Null when a race that was won is still to be counted.</returns>
    async Task<Promotions.CompleteMinigameResponse?> CompleteMinigame(AirPlaneMiniGame.RaceResult result)
    {
        var (game, promo) = (_game!, _race.EventBehaviour);
        PlaneEventPromoBehaviour.EndRace();
        if (!promo.CanCount)
            return new();
        // Easy tracks are passed over.
        int raceIndex = result == AirPlaneMiniGame.RaceResult.Win ? game.LevelFetcher.CurrentLevelIndex : promo.Progress!.CurrentLevelIndex;
        try
        {
            var response = result == AirPlaneMiniGame.RaceResult.Win
                ? await HomeRace.Count(promo, game)
                : await new Promotions.CompleteMinigame { data = promo.Data, result = Promotions.CompleteMinigame.Result.Failed, score = game.RaceData.score };
            game.CreateEndGameAnalyticEvent(response.CurrentScore, result, raceIndex);
            return response;
        }
        catch (Exception failure)
        {
            Log.Warning($"Nobody knows yet how the race has ended: {failure.Message}");
            return result == AirPlaneMiniGame.RaceResult.Win ? null : new();
        }
    }

    /// <summary>Back to the event, which shows what the race has brought. Nothing else opens in between.</summary>
    async Task Return(Task<Promotions.CompleteMinigameResponse?> sending)
    {
        UIScreen? shown = null;
        using (AutoScreenSystem.Lock())
            // It is dark until the event is there: else the farm would flash up.
            await ScreenController.Fade.Over(async () =>
            {
                Promotions.CompleteMinigameResponse? response;
                using (ScreenController.LockScreen())
                    response = await sending;
                if (IsDestroyed)
                    return;
                Close();
                if (response != null)
                    shown = await _race.EventBehaviour.ShowScreenWithGameResult(response);
            });
        // A race that couldn't be counted is counted as soon as that can be done, and an event that is over ends.
        if (!IsDestroyed && shown == null)
            AutoScreenSystem.TryShowScreens().Forget();
    }
}
