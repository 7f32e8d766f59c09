using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Events;

// Opens the main screen of the event, which shows its awards, the leaderboard and the results of games.
public abstract partial class TLEEventPromoBehaviour
{
    public override bool CanShowAfterFinish => Leaderboard != null;

    /// <summary>Opens the main screen after a game, to show its result.</summary>
    /// <param name="response">The server's response to the finished game, or null if there was none.</param>
    /// <returns>The screen, or null if there is nothing to show because the event has ended and the game was lost.</returns>
    public async Task<UIScreen?> ShowScreenWithGameResult(Promotions.CompleteMinigameResponse? response) =>
        HasContent(hasNewPoints: response is { LevelScoreWithStreak: > 0 })
            ? await ShowMainScreen(new MinigamesMainScreen.Data { promo = this, autoshow = true, gameResult = response })
            : null;

    /// <summary>Returns whether the main screen has content: a running event, a leaderboard, or points from a game that ended after the event.</summary>
    public bool HasContent(bool hasNewPoints) => IsActivePromo || CanShowAfterFinish || (CanCount && hasNewPoints);

    public override PromoView.Data CreateScreenData(bool autoShow) => new MinigamesMainScreen.Data { promo = this, autoshow = autoShow };

    public override async Task<UIScreen?> ShowMainScreen(PromoView.Data? data) =>
        data is MinigamesMainScreen.Data minigame ? await MinigamesMainScreen.ShowScreen(Data, minigame) : null;

    /// <summary>Moves the camera to the event's island, and opens the main screen.</summary>
    protected override async Task<UIScreen?> ShowScreenInternal(bool autoshow)
    {
        var island = FindIsland();
        if (island != null && WorldController.Instance is { } world)
            using (ScreenController.LockScreen())
                await world.CameraController.MoveCameraTo(island.Object.WorldPosition);
        var screen = await base.ShowScreenInternal(autoshow);
        // The main screen opens only once the event and its tutorial have begun. Before that, clicking the island describes the event or starts the tutorial.
        if (screen == null && IsActivePromo)
            island.Alive()?.Tap();
        return screen;
    }

    /// <summary>Returns the island in the town's bay, or null if the town isn't loaded or the island shows another event.</summary>
    EventIslandEntityBehaviour? FindIsland() =>
        GameScenePlayerCity.Get()?.GetSlot<EventIslandEntityBehaviour>() is { } island && island.HasEvent(this) ? island : null;
}
