using Corvane.Gui;
using Corvane.Gui.Shell;

namespace Corvane.Shell;

/// <summary>Registers the screens for chests, new levels and gifts to players who installed the game from certain stores. They open automatically.</summary>
public sealed class ShellFeature : Feature
{
    public override IEnumerable<IFeaturePart> Parts =>
    [
        new LaunchStep(() => AutoScreenSystem.AddJob(new StoreGiftScreenBehaviour())),
        new AutoScreen(400, () => NextChest == null ? null : OpenChests()) { OverScreens = true, DuringTutorials = true },
        new AutoScreen(500, ShowLevelUp) { OverScreens = true, DuringTutorials = true },
    ];

    static PendingChestData? NextChest => Inventory.InstanceReadonly?.ChestsToOpen.FirstOrDefault(pending => pending.chest is not SurpriseDecorChest);

    /// <summary>Opens all waiting chests one by one. Ignores clicks in between, because the next chest would cover a screen that a click opens.</summary>
    static async Task OpenChests()
    {
        var run = GameRun.Current;
        while (!run.IsOver && NextChest != null)
        {
            Task shown;
            using (ScreenController.LockScreen())
            {
                await DropSystem.FinishFlights();
                // The game may have restarted during the wait.
                if (run.IsOver || NextChest is not { } pending)
                    return;
                var response = await new Inventory.OpenChestRequest { chestData = pending };
                shown = Show(pending.chest!, response.rewards ?? []);
            }
            await shown;
        }
    }

    static Task Show(DropTable chest, IReadOnlyList<ItemStack> rewards) =>
        Features.All<ChestShow>().Select(part => part.TryShow(rewards)).FirstOrDefault(task => task != null)
        ?? ScreenController.Screen<ChestScreen>().Show(new ChestScreen.Data(chest, rewards)).WaitForClose();

    /// <summary>Shows the player's new level, once the last experience has reached its counter. Returns null if there is nothing to show yet.</summary>
    static Task? ShowLevelUp() => Inventory.InstanceReadonly is { AvailableLevelUp: true } && FakeInventory.GetFlyAmount(StackType.Experience, 0) == 0
        ? ScreenController.Screen<LevelUpScreen>().Show().WaitForClose() : null;
}
