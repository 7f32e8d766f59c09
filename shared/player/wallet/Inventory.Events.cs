namespace Corvane.Modules;

// What the wallet tells the other modules.
public sealed partial class Inventory
{
    /// <summary>Something was awarded.</summary>
    public readonly record struct Transaction(ItemStack Stack, TransactionInfo Info) : IServerEvent;

    /// <summary>Something was spent.</summary>
    public readonly record struct ItemSpentEvent(ItemStack item, bool itemSold) : IServerEvent;

    public readonly record struct LevelUpEvent : IServerEvent;

    /// <summary>The barn grew.</summary>
    public sealed class UpgradeStorageEvent : IServerEvent;
}
