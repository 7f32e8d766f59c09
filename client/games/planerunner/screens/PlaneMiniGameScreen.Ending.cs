using Corvane.Games;
using Corvane.Shell;

namespace Corvane.Gui.Games;

// Handles crashes, the close button and the finish. However a race ends, its result is sent, and the event's main screen opens again.
public sealed partial class PlaneMiniGameScreen
{
    /// <summary>Offers the player to continue after a crash. Ends the race if the player declines, or if continuing isn't possible.</summary>
    /// <remarks>The phase is already <see cref="Phase.Interrupted"/>: <see cref="AirPlaneMiniGame.Crashed"/> has set it.</remarks>
    async Task OnFail()
    {
        var game = _game!;
        if (_startData.EventBehaviour.PriceToContinue is not { } price)
        {
            await LeaveRace(AirPlaneMiniGame.RaceResult.Fail);
            return;
        }
        var answer = await AskToContinue(game, price);
        // The screen can close during each wait, for example when the game restarts. The race then no longer exists.
        if (_game != game)
            return;
        if (answer is null or LevelPopupButtonIds.Leave)
        {
            using (ScreenController.LockScreen())
                await game.PlaneFall();
            await LeaveRace(AirPlaneMiniGame.RaceResult.Fail);
            return;
        }
        game.Redeem(price);
        // After a video, the player may need a moment, so the race waits for a press.
        if (answer == LevelPopupButtonIds.ContinueAfterAds)
            AskToBegin();
        else
            Begin();
    }

    Task<LevelPopupButtonIds?> AskToContinue(AirPlaneMiniGame game, FailRedeemData price)
    {
        var race = game.RaceData;
        var data = new FailLevelPopup.Data(
            race.score, race.lastWon, game.RaceProgress, price, race.boughtLives, _startData.EventBehaviour, RacePhoto.TakeCrash(game));
        return ScreenController.Screen<FailLevelPopup>().Show(data).WaitForResult<FailLevelPopup, LevelPopupButtonIds?>();
    }

    /// <summary>Pauses the race and asks the player whether to leave it.</summary>
    async Task CancelRace()
    {
        if (_phase is Phase.Interrupted or Phase.Tutorial || _game is not { } game)
            return;
        game.Pause();
        _phase = Phase.Interrupted;
        var data = new LeaveLevelPopup.Data(game.RaceProgress, game.RaceData.score, game.RaceData.lastWon, RacePhoto.TakeFlight(game));
        var answer = await ScreenController.Screen<LeaveLevelPopup>().Show(data).WaitForResult<LeaveLevelPopup, LevelPopupButtonIds?>();
        if (_game != game)
            return;
        if (answer == LevelPopupButtonIds.Leave)
            await LeaveRace(AirPlaneMiniGame.RaceResult.Quit);
        else
            AskToBegin();
    }

    /// <summary>Shows the end of a won race. Sends the result before the animations have ended, so that the points can't be lost.</summary>
    async Task OnLineEnd()
    {
        _phase = Phase.Interrupted;
        _hud.Object.Active = false;
        _flags.Leave();
        SoundConfig.C.planeMiniGameWin.PlayOnceInMiniGame();
        PlaneEventPromoBehaviour.EndRace();
        var game = _game!;
        var sending = game.CompleteMinigame(AirPlaneMiniGame.RaceResult.Win);
        using (ScreenController.LockScreen())
            await game.PlaneLoop();
        if (_game != game)
            return;
        await ScreenController.Screen<PlaneMiniGameWinScreen>().Show(game.RaceData).WaitForClose();
        await ReturnToMainScreen(sending);
    }

    /// <summary>Ends a race that wasn't won. The plane's fall is heard even if the player has left the race in flight.</summary>
    Task LeaveRace(AirPlaneMiniGame.RaceResult result)
    {
        SoundConfig.C.planeMiniGameFall.PlayOnceInMiniGame();
        PlaneEventPromoBehaviour.EndRace();
        // If the screen closes during the plane's fall, as in a restart, nothing has to be sent: a race that was never finished counts as lost.
        return _game is { } game ? ReturnToMainScreen(game.CompleteMinigame(result)) : Task.CompletedTask;
    }

    /// <summary>Returns to the event's main screen. The window is black in between, because the farm would be visible otherwise.</summary>
    /// <param name="sending">The task that sends the result of the race.</param>
    async Task ReturnToMainScreen(Task<Promotions.CompleteMinigameResponse?> sending)
    {
        UIScreen? mainScreen = null;
        using (AutoScreenSystem.Lock())
            await ScreenController.Fade.Over(async () => mainScreen = await ReplaceWithMainScreen(sending));
        // Opens the automatic screens that had to wait, such as the end of the event. If a won race couldn't be sent, this also tries to send it again.
        if (!IsDestroyed && mainScreen == null)
            AutoScreenSystem.TryShowScreens().Forget();
    }

    /// <summary>Closes this screen when the result is sent, and opens the event's main screen, which shows the result.</summary>
    /// <returns>The main screen. Null if there is no result to show, or if the event no longer has a main screen.</returns>
    async Task<UIScreen?> ReplaceWithMainScreen(Task<Promotions.CompleteMinigameResponse?> sending)
    {
        Promotions.CompleteMinigameResponse? response;
        using (ScreenController.LockScreen())
            response = await sending;
        if (IsDestroyed)
            return null;
        Close();
        return response == null ? null : await _startData.EventBehaviour.ShowScreenWithGameResult(response);
    }
}
