using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Modules;

namespace Corvane.Shell;

/// <summary>What belongs to no feature: chests, levels, gifts.</summary>
public sealed class ShellFeature : Feature
{
    public override IEnumerable<IFeaturePart> Parts =>
    [
        new LaunchStep(() => AutoScreenSystem.AddJob(new StoreGiftScreenBehaviour())),
        new AutoScreen(400, () => NextChest == null ? null : OpenChests()) { OverScreens = true, DuringTutorials = true },
        new AutoScreen(500, ShowLevelUp) { OverScreens = true, DuringTutorials = true },
    ];

    static PendingChestData? NextChest => Inventory.InstanceReadonly?.ChestsToOpen.FirstOrDefault(pending => pending.chest is not SurpriseDecorChest);

    /// <summary>One after the other. In between nothing can be clicked: the next chest would cover whatever opens.</summary>
    static async Task OpenChests()
    {
        var run = GameRun.Current;
        while (!run.IsOver && NextChest != null)
        {
            Task shown;
            using (ScreenController.LockScreen())
            {
                await DropSystem.Land();
                // The player may have left meanwhile.
                if (run.IsOver || NextChest is not { } pending)
                    return;
                var response = await new Inventory.OpenChestRequest { chestData = pending };
                shown = Show(pending.chest!, response.rewards ?? []);
            }
            await shown;
        }
    }

    static Task Show(DropTable chest, IReadOnlyList<ItemStack> rewards) =>
        Features.All<ChestShow>().Select(part => part.TryShow(rewards)).FirstOrDefault(task => task != null) ?? ScreenController.Screen<ChestScreen>().Show(new ChestScreen.Data(chest, rewards)).WaitForClose();

    /// <summary>The player sees for what they get the last of the experience, and how it arrives.</summary>
    static Task? ShowLevelUp() => Inventory.InstanceReadonly is { AvailableLevelUp: true } && FakeInventory.GetFlyAmount(StackType.Experience, 0) == 0
        ? ScreenController.Screen<LevelUpScreen>().Show().WaitForClose() : null;
}
