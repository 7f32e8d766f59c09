using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Changes the inventory in a saved game, before the server loads it.</summary>
static class SavedInventory
{
    /// <summary>Sets the amount of several items.</summary>
    /// <param name="wallet">The inventory in the saved game.</param>
    /// <param name="amount">The new amount of each item.</param>
    /// <param name="goods">The names of the items.</param>
    public static void SetItems(this Inventory wallet, int amount, params ReadOnlySpan<string> goods)
    {
        foreach (string good in goods)
            wallet.items[GameData.All<ItemData>().Single(item => item.name == good).itemId] = amount;
    }

    public static void AddCoins(this Inventory wallet, int amount) => wallet.currency[CurrencyType.Money].Award(amount, info: null);

    public static void AddDiamonds(this Inventory wallet, int amount) => wallet.currency[CurrencyType.Cash].Award(amount, info: null);

    /// <summary>Fills the barn with milk, so that only this much room is left.</summary>
    public static void FillBarn(this Inventory wallet, int room) =>
        wallet.items[GlobalConfigs.Instance.items.milk!.itemId] += wallet.storageLimit - wallet.storage - room;
}
