using Corvane.Events;
using Corvane.Gui.Trade;
using Corvane.Shell;
using Corvane.Story;
using Corvane.Trade;
using Corvane.Tutorials;

namespace Corvane.Gui.Shell;

/// <summary>
/// The ways to what can't be bought. Each feature adds its own when it starts; a way that nobody has added isn't offered
/// to the player.
/// </summary>
public static class ResourceSources
{
    /// <summary>Whether the running tale is paid with it.</summary>
    public static Func<ItemStack, bool> IsTaleCost { get; set; } = stack => GameSceneTales.Get() is { } tales && tales.IsActiveTaleCost(stack);

    /// <summary>Whether the shop of a running event takes it.</summary>
    public static Func<SpecialItemData, bool> IsEventShopCurrency { get; set; } = PromoSystem.HasEventShopWithCurrency;

    public static Func<Task>? ShowOrders { get; set; } = () => ScreenController.Screen<OrderBoardScreen>().Show();

    public static Func<Task>? ShowRubies { get; set; }

    public static Func<Task>? ShowSilverCompasses { get; set; } = () => ItemFinderUtils.ShowCityBuilding<BureauDeskEntityBehaviour>(needTap: true);

    public static Func<Task>? ShowGoldCompasses { get; set; } = ArchitectureBureauScreen.ShowGoldCompassTutorial;

    /// <summary>Gets where the player was.</summary>
    public static Func<LocationType?, Task>? ShowEventShopCurrency { get; set; } = _ => (PromoSystem.EventShop as PromoBehaviour)?.ShowScreen() ?? Task.CompletedTask;

    /// <summary>Where real money buys cash, and cash buys coins.</summary>
    public static Func<BankType, LocationType?, Task>? ShowBank { get; set; } = (bank, location) => ScreenController.Screen<BankScreen>().Show(new BankScreen.Data(bank, location));

    /// <summary>Leads to the building that makes it.</summary>
    public static Func<ItemStack, Task>? ShowBuilding { get; set; } = stack => ItemFinderUtils.ShowBuilding(stack, needTap: true);

    /// <summary>Called when building materials are asked for: a good moment to show the player the harbour.</summary>
    public static Action? MaterialsAreMissing { get; set; } = CargoportTutorial.StartForMaterials;
}
