using Corvane.Farm;
using Corvane.Gui;
using Corvane.Gui.Games;
using Corvane.Gui.Spending;

namespace Corvane.Spending;

/// <summary>Checks whether the player can and wants to pay, before anything is spent. If something is missing, the player can buy it first.</summary>
/// <remarks>Usually, call <c>bool canPay = await UserGlobal.EnsureEnough(cost, LocationType.Farm);</c>, or SendRequestIfEnough to send a request, too.
/// The other parts check single limits, such as coins, diamonds and storage space, and let the player place objects on the farm.</remarks>
public static partial class UserGlobal
{
    /// <summary>Returns whether the player has everything that something costs and agrees to pay. Lets the player buy what is missing.</summary>
    /// <param name="items">The cost. Null costs nothing.</param>
    /// <param name="location">Where the player is, for analytics. Null if that is unknown.</param>
    /// <param name="timeout">The time from which paying is pointless, for example because a recipe is ready anyway. Open questions close then.</param>
    /// <param name="needConfirm">Whether to ask before diamonds are spent, if the player has turned this on in the settings. False if the caller asks.</param>
    /// <param name="speedupType">The price table for a player who pays diamonds to end the wait until <paramref name="timeout"/>.</param>
    public static Task<bool> EnsureEnough(
        IEnumerable<ItemStack>? items, LocationType? location,
        Timestamp timeout = default, bool needConfirm = true, SpeedupType speedupType = SpeedupType.Default)
    {
        ItemStack[] cost = [.. items ?? []];
        if (!Inventory.InstanceReadonly.Enough(cost))
            // Leaves out needConfirm and speedupType: callers pass them only for costs in diamonds, and a player who lacks diamonds can't pay in any case.
            return ConfirmSpend(cost, withInventory: true, location, timeout);
        return needConfirm ? ConfirmCashSpend(cost.Sum(CurrencyType.Cash), timeout, speedupType: speedupType) : Task.FromResult(true);
    }

    /// <inheritdoc cref="EnsureEnough(IEnumerable{ItemStack}, LocationType?, Timestamp, bool, SpeedupType)"/>
    public static Task<bool> EnsureEnough(
        ItemStack item, LocationType? location, Timestamp timeout = default, bool needConfirm = true, SpeedupType speedupType = SpeedupType.Default) =>
        EnsureEnough([item], location, timeout, needConfirm, speedupType);

    /// <summary>Lets the player buy what is missing, then asks before diamonds are spent. Returns whether the player has everything and agrees.</summary>
    /// <param name="items">The cost. The player lacks some of it, so it isn't empty.</param>
    /// <param name="withInventory">Whether to compare the cost with what the player has. False if the caller has already subtracted that.</param>
    /// <inheritdoc cref="EnsureEnough(IEnumerable{ItemStack}, LocationType?, Timestamp, bool, SpeedupType)"/>
    public static async Task<bool> ConfirmSpend(
        IEnumerable<ItemStack> items, bool withInventory, LocationType? location, Timestamp timeout = default, SpeedupType speedupType = SpeedupType.Default)
    {
        ItemStack[] cost = [.. items];
        // Grass alone isn't sold here, but a tutorial shows where it grows.
        bool isOnlyGrass = cost.All(stack => stack.item == GlobalConfigs.Instance.items.grass);
        if (isOnlyGrass)
        {
            GameSceneGrass.Get()?.ShowGrassTutorial().Forget();
            return false;
        }
        // Golden feed isn't sold here, either. AnimalsScreen says where it comes from. If the cost contains other items, too, the popup below lists them all.
        bool isOnlyGoldenFeed = cost.All(stack => stack.specialItem is { } special && special == GlobalConfigs.Instance.items.goldenFeed);
        if (isOnlyGoldenFeed)
            return false;
        // Items from an expedition aren't for sale. If one is missing, don't sell the other missing items, because the player still couldn't pay.
        ItemStack[] expeditionItems = [.. cost.Where(stack => stack.IsFromExpedition())];
        bool lacksExpeditionItems = withInventory ? !Inventory.InstanceReadonly.Enough(expeditionItems) : expeditionItems.Length > 0;
        if (lacksExpeditionItems)
            return await ExpeditionResourcesPopup.Show(new(expeditionItems));

        // The coins come first: without enough of them, buying the items would be useless.
        var otherItems = cost.Where(stack => !stack.IsFromExpedition() && !stack.IsCurrency(CurrencyType.Cash) && !stack.IsCurrency(CurrencyType.Money));
        return await EnsureEnoughMoney(cost.Sum(CurrencyType.Money), withInventory, location, timeout)
            && await NotEnoughResourcesPopup.Show(new(otherItems, withInventory, location, timeout))
            && await EnsureEnoughCash(cost.Sum(CurrencyType.Cash), withInventory, location, timeout, speedupType: speedupType);
    }
}
