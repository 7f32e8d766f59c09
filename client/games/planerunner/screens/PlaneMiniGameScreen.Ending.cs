using Corvane.Games;
using Corvane.Shell;

namespace Corvane.Gui.Games;

// Handles crashes, the close button and the finish. The fields of the screen are declared in PlaneMiniGameScreen.cs.
public sealed partial class PlaneMiniGameScreen
{
    /// <summary>Offers the player to continue after a crash. Ends the race if the player declines, or if the event is over.</summary>
    async Task OnFail()
    {
        var game = _game!;
        var race = game.RaceData;
        var promo = _race.EventBehaviour;
        if (GetPriceToContinue(promo) is not { } price)
        {
            await LeaveRace(AirPlaneMiniGame.RaceResult.Fail);
            return;
        }
        var data = new FailLevelPopup.Data(race.score, race.lastWon, game.RaceProgress, price, race.boughtLives, promo, RacePhoto.TakeCrash(game));
        var answer = await ScreenController.Screen<FailLevelPopup>().Show(data).WaitForResult<FailLevelPopup, LevelPopupButtonIds?>();
        // The screen can close during each wait, for example when the game restarts. The race then no longer exists.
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

    /// <summary>Returns the price for continuing after a crash. Null if that isn't possible: after the event's end, only free continuations are.</summary>
    static FailRedeemData? GetPriceToContinue(PlaneEventPromoBehaviour promo)
    {
        if (promo is not { CanCount: true, CurrentRedeemData: { } price })
            return null;
        bool isOffered = promo.IsOpen || promo.Progress!.IsFreeRedeem;
        return isOffered ? price : null;
    }

    /// <summary>Pauses the race and asks the player whether to leave it.</summary>
    async Task CancelRace()
    {
        if (_phase is Phase.Interrupted or Phase.Tutorial || _game is not { } game)
            return;
        bool wasFlying = game.Plane.CoursePosition.X > 0;
        game.Pause();
        _phase = Phase.Interrupted;
        var data = new LeaveLevelPopup.Data(game.RaceProgress, game.RaceData.score, game.RaceData.lastWon, RacePhoto.TakeFlight(game));
        var answer = await ScreenController.Screen<LeaveLevelPopup>().Show(data).WaitForResult<LeaveLevelPopup, LevelPopupButtonIds?>();
        if (_game != game)
            return;
        if (answer == LevelPopupButtonIds.Leave)
            await LeaveRace(AirPlaneMiniGame.RaceResult.Quit);
        else
            AskToBegin(wasFlying ? SwipeToContinueAds : SwipeToContinue);
    }

    /// <summary>Shows the end of a won race. Sends the result before the animations have ended, so that the points can't be lost.</summary>
    async Task OnLineEnd()
    {
        _phase = Phase.Interrupted;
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

    /// <summary>Ends a race that wasn't won. The plane's fall is heard even if the player has left the race in flight.</summary>
    Task LeaveRace(AirPlaneMiniGame.RaceResult result)
    {
        SoundConfig.C.planeMiniGameFall.PlayOnceInMiniGame();
        return Return(CompleteMinigame(result));
    }

    /// <summary>Sends the result of the race to the server.</summary>
    /// <returns>
    /// The response, which is empty if the race doesn't count. Null if the result of a won race couldn't be sent. The game then tries again later.
    /// </returns>
    async Task<Promotions.CompleteMinigameResponse?> CompleteMinigame(AirPlaneMiniGame.RaceResult result)
    {
        var game = _game!;
        var promo = _race.EventBehaviour;
        bool isWon = result == AirPlaneMiniGame.RaceResult.Win;
        PlaneEventPromoBehaviour.EndRace();
        if (!promo.CanCount)
            return new();
        // A won race can have a higher index than the event's current level, because tracks whose requirements the player doesn't meet are skipped.
        int raceIndex = isWon ? game.LevelFetcher.CurrentLevelIndex : promo.Progress!.CurrentLevelIndex;
        try
        {
            var response = isWon
                ? await WonRace.Count(promo, game)
                : await new Promotions.CompleteMinigame { data = promo.Data, result = Promotions.CompleteMinigame.Result.Failed, score = game.RaceData.score };
            game.CreateEndGameAnalyticEvent(response.CurrentScore, result, raceIndex);
            return response;
        }
        catch (Exception failure)
        {
            Log.Warning($"The result of the race ({result}) can't be sent: {failure.Message}");
            return isWon ? null : new();
        }
    }

    /// <summary>Closes this screen and opens the event's main screen with the result of the race.</summary>
    async Task Return(Task<Promotions.CompleteMinigameResponse?> sending)
    {
        UIScreen? shown = null;
        using (AutoScreenSystem.Lock())
            // The window is black until the event's main screen has opened. Otherwise, the farm would be visible after this screen closes.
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
        // Opens the automatic screens that had to wait, such as the end of the event. If a won race couldn't be sent, this also tries to send it again.
        if (!IsDestroyed && shown == null)
            AutoScreenSystem.TryShowScreens().Forget();
    }
}
