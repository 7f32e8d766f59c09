namespace Corvane.Modules;

// The events that the wallet raises for other modules.
public sealed partial class Inventory
{
    /// <summary>Raised when the player has received a stack, unless it is a <see cref="StackType.ExpeditionItem"/>.</summary>
    public readonly record struct Transaction(ItemStack Stack, TransactionInfo Info) : IServerEvent;

    /// <summary>Raised when the player has spent, sold or lost a stack, unless it is a <see cref="StackType.ExpeditionItem"/>.</summary>
    public readonly record struct ItemSpentEvent(ItemStack item, bool itemSold) : IServerEvent;

    public readonly record struct LevelUpEvent : IServerEvent;

    /// <summary>Raised when the player has enlarged the barn.</summary>
    public sealed class UpgradeStorageEvent : IServerEvent;
}
