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
        new AutoScreen(400, () => Inventory.InstanceReadonly?.ChestsToOpen.FirstOrDefault(pending => pending.chest is not SurpriseDecorChest) is { } chest ? OpenChest(chest) : null) { OverScreens = true, DuringTutorials = true },
        new AutoScreen(500, ShowLevelUp) { OverScreens = true, DuringTutorials = true },
    ];

    static async Task OpenChest(PendingChestData pending)
    {
        var response = await new Inventory.OpenChestRequest { chestData = pending };
        IReadOnlyList<ItemStack> rewards = response.rewards ?? [];
        var shown = Features.All<ChestShow>().Select(part => part.TryShow(rewards)).FirstOrDefault(task => task != null);
        await (shown ?? ScreenController.Screen<ChestScreen>().Show(new ChestScreen.Data(pending.chest!, rewards)).WaitForClose());
    }

    /// <summary>The player sees for what they get the last of the experience, and how it arrives.</summary>
    static Task? ShowLevelUp() => Inventory.InstanceReadonly is { AvailableLevelUp: true } && FakeInventory.GetFlyAmount(StackType.Experience, 0) == 0
        ? ScreenController.Screen<LevelUpScreen>().Show().WaitForClose() : null;
}
