using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>What a test puts into a stored wallet. The server counts the barn when it reads it.</summary>
static class Purse
{
    /// <param name="wallet">Of a player who comes back.</param>
    /// <param name="amount">Of each.</param>
    /// <param name="goods">Their names.</param>
    public static void Give(this Inventory wallet, int amount, params ReadOnlySpan<string> goods)
    {
        foreach (string good in goods)
            wallet.items[GameData.All<ItemData>().Single(item => item.name == good).itemId] = amount;
    }
}
