using Corvane.Events;
using Corvane.Gui.Shell;
using Corvane.Modules;

namespace Corvane.Gui.Events;

/// <summary>The main screen of an event of games.</summary>
public class MinigamesMainScreen() : StallScreen((LString)"", Corvane.Kit.StallWindow.Events), IScreenSetup<MinigamesMainScreen.Data>
{
    /// <returns>Null without an event.</returns>
    public static async Task<MinigamesMainScreen?> ShowScreen(TLEEventData? eventData, Data data) =>
        eventData == null ? null : await (MinigameEvents.Find(eventData)?.ShowMainScreen?.Invoke(data) ?? ScreenController.Screen<MinigamesMainScreen>().Show(data));

    public Task Setup(Data data) => data.Preload();

    /// <inheritdoc/>
    public sealed class Data : PromoView.Data
    {
        /// <summary>Of the game that has just ended.</summary>
        public Promotions.CompleteMinigameResponse? gameResult { get; init; }

        /// <summary>Of an event that is over. It is all that the screen shows then.</summary>
        public IPromoLeaderboard? Leaderboard { get; init; }

        public TLEEventPromoBehaviour? MinigamePromo => promo as TLEEventPromoBehaviour;

        public override async Task Preload()
        {
            if (MinigamePromo is { } minigame)
                await minigame.GetLeaderboard();
            await base.Preload();
        }
    }
}
