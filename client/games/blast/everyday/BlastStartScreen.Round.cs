using Corvane.Gui.Shell;
using Corvane.Tutorials;

namespace Corvane.Gui.Games;

// Plays a round. The methods are static, because this screen is closed in the meantime.
public sealed partial class BlastStartScreen
{
    /// <summary>Plays a round, then opens this screen again and shows the rewards of the round. Offers energy to a player who has none.</summary>
    /// <param name="backdrop">Covers the town while screens change, or null. Disposed as soon as this screen is open again.</param>
    public static async Task StartGame(BlastLevel level, IDisposable? backdrop = null)
    {
        // A round that was won before a restart was already paid for.
        bool canPlay = level.IsWon || Inventory.InstanceReadonly.Enough(level.LevelCost);
        if (!canPlay)
            canPlay = await ScreenController.Screen<BlastEnergyScreen>().Show().WaitForResult<BlastEnergyScreen, bool>();
        var result = canPlay ? await PlayRound(level) : null;
        if (result?.levelReward is { Length: > 0 } reward)
            await ShowAward(reward);
        var screen = await ScreenController.Screen<BlastStartScreen>().Show(result);
        backdrop?.Dispose();
        // During the first tutorials, the daily rewards are hidden. ShowDaily animates them afterwards.
        if (!TutorInProgress)
            await screen.PlayDailyAnim();
    }

    static async Task<BlastEcoScreen.GameResult?> PlayRound(BlastLevel level)
    {
        // The screen is typed by its base class, which also plays rounds of events.
        var result = await ScreenController.Screen<BlastEcoScreen>().Show(level).WaitForResult<BlastEcoScreen, BlastScreen.GameResult?>();
        return (BlastEcoScreen.GameResult?)result;
    }

    /// <summary>Shows the reward for winning the round. After the first win, a tutorial explains it.</summary>
    static async Task ShowAward(ItemStack[] reward)
    {
        var awards = await ScreenController.Screen<AwardsScreen>().Show(new AwardsScreen.Gift(reward, "avani", BlastEventWinScreen.Header));
        BlastTutorial.TryStartChest(awards).Forget();
        await awards;
    }
}
