using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Gui.Shell;
using Corvane.Services;
using Corvane.Shell;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Events;

// Shows the end of a season: first the remaining awards, which the player already has, and then the last chance to buy the golden pass.
public sealed partial class GameSceneSeasonPass
{
    /// <summary>Locked until the player has closed both screens. Between them, clicks on the season's button must not show the end again.</summary>
    readonly NestedLock _showingEnd = new();

    /// <summary>A season that has ended, and the rewards that the player got at its end.</summary>
    public sealed record FinishedSeasonPassData(IReadOnlyList<ItemStack> receivedRewards, SeasonPassData data);

    /// <summary>The season whose end the player hasn't seen yet, or null.</summary>
    public FinishedSeasonPassData? FinishedData { get; private set; }

    /// <summary>Whether the server has kept the season for the last chance, so that <see cref="SeasonPass.Finish"/> must still close it.</summary>
    /// <remarks>Check this after each wait. It is false after a restart of the game, because a new instance of this class then goes on.</remarks>
    bool CanFinish => !IsDestroyed && Module.CanReceiveFinalAwards;

    async Task ShowEndScreen()
    {
        if (_showingEnd.Locked || FinishedData is not { } finished)
            return;
        using var showing = _showingEnd.Lock();
        using var quiet = AutoScreenSystem.Lock();
        using var undisturbed = TutorialSystem.Lock();
        var end = await ScreenController.Screen<SeasonPassEndScreen>().Show(finished.receivedRewards);
        // Until now, SeasonPassSceneProvider needed it to choose the screen's design.
        FinishedData = null;
        await end;
        if (CanFinish)
            await GiveLastChance();
    }

    /// <summary>Offers the golden pass for the last time. Then closes the season, which gives the golden awards if the player has the pass now.</summary>
    async Task GiveLastChance()
    {
        IReadOnlyList<ItemStack> goldenAwards = [];
        // A purchase that the store has confirmed late may already have brought the pass.
        if (!Module.progress!.HasGoldenPass)
        {
            await DropSystem.WaitComplete();
            if (!CanFinish)
                return;
            var lastChance = await ScreenController.Screen<SeasonPassGoldLastChanceScreen>().Show();
            await lastChance;
            goldenAwards = lastChance.TakenAwards;
        }
        await IAPManager.Instance.WaitForPurchase();
        if (!CanFinish)
            return;
        await new SeasonPass.Finish();
        if (WorldController.Instance is { } world)
            DropSystem.Drop(goldenAwards, world.CameraController.WorldFocus);
    }
}
