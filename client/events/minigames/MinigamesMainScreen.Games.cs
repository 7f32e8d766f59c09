using Corvane.Events;
using Corvane.Shell;
using Corvane.Tutorials;

namespace Corvane.Gui.Events;

// Shows messages and tutorials when the screen has opened, and starts the game when the player wants to play.
public sealed partial class MinigamesMainScreen
{
    protected internal override async Task OnOpen()
    {
        await base.OnOpen();
        if (data?.MinigamePromo is { } promo)
            Welcome(promo).Forget();
    }

    /// <summary>Closes the screen and plays the next game. Afterwards, the screen usually opens again, to show the result.</summary>
    public async Task PlayMinigame()
    {
        if (Locked || data?.MinigamePromo is not { } promo)
            return;
        bool hasPlayed;
        // No other screen opens automatically until the game is over.
        using (AutoScreenSystem.Lock())
        {
            using (ScreenController.LockScreen())
                await promo.LeaveMainScreen();
            Close();
            hasPlayed = await promo.PlayMinigame();
        }
        // If the event has ended during the game, this screen opens only if there is something to show.
        bool opensAgain = hasPlayed && (promo.IsOpen || ScreenController.Instance.HasInStack<MinigamesMainScreen>());
        if (!opensAgain)
            AutoScreenSystem.TryShowScreens().Forget();
    }

    /// <summary>Tells the player about a game that was lost because the program was closed. Then starts tutorials that are due.</summary>
    async Task Welcome(TLEEventPromoBehaviour promo)
    {
        await promo.ShowLossMessage();
        if (IsDestroyed || !opened)
            return;
        promo.StartGameTutorial().Forget();
        await MiniGameTutorial.TryStartStreakTutorial(promo);
    }
}
