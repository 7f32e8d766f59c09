using Corvane.Modules;

namespace Corvane;

/// <summary>An amount of something, such as an item or a currency. Costs, rewards, orders and counts all use this type.</summary>
/// <remarks>
/// Stacks can be compared in three ways. <see cref="Equals(ItemStack)"/>, which dictionaries use, is true for the same content in the same amount.
/// <c>==</c> ignores the amount. <see cref="EqualsType"/> also ignores for which goal of the puzzle a score counts.
/// </remarks>
[SharedSerializable(SharedSerializableMode.Public)]
public partial struct ItemStack : IEquatable<ItemStack>, IHasLimit
{
    public static readonly ItemStack[] EmptyArray = [];
    public static readonly ItemStack None;

    public StackType stackType;

    /// <summary>The record that the stack contains, or <see cref="ItemId.None"/> for types without a record, such as currencies.</summary>
    public ItemId itemId;

    /// <summary>
    /// Further data that depends on the type: the currency, the puzzle's goal, the id of an expedition node, or 1 for a duplicate
    /// decoration.
    /// </summary>
    public int index;

    public int amount;

    /// <summary>Additional data that is neither saved nor compared. Methods such as <see cref="WithAmount"/> don't copy it.</summary>
    [NonSerialized] public object? extra;

    public ItemStack(StackType type, int amount, ItemId itemId = ItemId.None, int index = 0, object? extra = null)
    {
        stackType = type;
        this.amount = amount;
        this.itemId = itemId;
        this.index = index;
        this.extra = extra;
    }

    public static ItemStack Currency(CurrencyType type, int amount) => new(StackType.Currency, amount, index: (int)type);
    public static ItemStack Cash(int amount) => Currency(CurrencyType.Cash, amount);
    public static ItemStack Money(int amount) => Currency(CurrencyType.Money, amount);
    public static ItemStack BlastEnergy(int amount) => Currency(CurrencyType.BlastEnergy, amount);
    public static ItemStack ExpeditionEnergy(int amount) => Currency(CurrencyType.ExpeditionEnergy, amount);
    public static ItemStack Experience(int amount) => new(StackType.Experience, amount);
    public static ItemStack Population(int amount) => new(StackType.Population, amount);
    public static ItemStack Prosperity(int amount) => new(StackType.Prosperity, amount);
    public static ItemStack Item(ItemData item, int amount) => new(StackType.Item, amount, item.itemId);
    public static ItemStack Chest(DropTable table, int amount) => new(StackType.DropTable, amount, table.itemId);
    public static ItemStack SpecialItem(SpecialItemData item, int amount) => new(StackType.SpecialItem, amount, item.itemId);

    /// <summary>Creates a stack for an avatar. Its amount is 0, because an avatar is either owned or not.</summary>
    public static ItemStack Avatar(AvatarData avatar) => new(StackType.AvatarItem, 0, avatar.itemId);

    public static ItemStack Ticket(TicketData ticket, int amount) => Ticket(ticket.itemId, amount);
    public static ItemStack Ticket(ItemId ticket, int amount) => new(StackType.Ticket, amount, ticket);
    public static ItemStack BlastMoves(int amount, BlastTilesData? tiles = null) => new(StackType.BlastMoves, amount, tiles);
    public static ItemStack FarmDecor(DecorData decor, int amount) => new(StackType.FarmDecor, amount, decor.itemId);
    public static ItemStack CitySlotSkin(CitySlotSkinData skin, int amount) => new(StackType.CitySlotSkin, amount, skin.itemId);

    public static ItemStack BlastExpendable(BlastExpendableItemData item, int amount) =>
        new(StackType.BlastExpendableItem, amount, item.itemId);

    public static ItemStack EventCostItem(EventCostItem item, int amount) => new(StackType.EventCostItem, amount, item.itemId);

    public static ItemStack ExpeditionPowerItem(ExpeditionPowerItem item, int amount) =>
        new(StackType.ExpeditionPowerItem, amount, item.itemId);

    public static ItemStack ExpeditionItem(ExpeditionNode node, int amount) =>
        new(StackType.ExpeditionItem, amount, node.ItemId, (int)node.fileId);

    public static ItemStack EventScore(EventData data, int amount) => new(StackType.EventScore, amount, data.itemId);

    public static ItemStack ExpeditionCommonItem(ExpeditionCommonItemData item, int amount) =>
        new(StackType.ExpeditionCommonItem, amount, item.itemId);

    public static ItemStack SurpriseDecor(CitySurpriseDecorSlotData slot, bool duplicate) =>
        new(StackType.SurpriseDecorSlot, 1, slot.itemId, duplicate ? 1 : 0);

    public static ItemStack BlastScore(ItemId containerId, BlastGoal goal, FileId tileId, int amount) =>
        new(StackType.BlastScore, amount, containerId, goal.ToByte(), tileId);

    /// <summary>Whether the stack contains anything: an avatar, or a positive amount of something else.</summary>
    public readonly bool exists => stackType != StackType.Nothing && (stackType == StackType.AvatarItem || amount > 0);

    /// <summary>Whether the stack contains records that players can own, such as items or tickets, and not a currency or experience.</summary>
    public readonly bool IsAnyItem => ItemStackExtensions.IsAnyItem(stackType);

    /// <summary>Whether the stack is a decoration for the town that the player already had.</summary>
    public readonly bool IsDuplicateDecor => stackType == StackType.SurpriseDecorSlot && index != 0;

    /// <summary>The maximum amount that a player can own, or 0 for no limit.</summary>
    public readonly int Limit =>
        IsAnyItem && GameData.As<GameItem>(itemId, throwOnNotFound: true) is IHasLimit limited ? limited.Limit : 0;

    /// <summary>Returns this stack with the maximum amount that the player can own now. Supports only currencies and event items.</summary>
    public readonly ItemStack GetLimit() => WithAmount(stackType switch
    {
        StackType.EventCostItem => EventCostItemAmount.GetLimit(this.eventCostItem!),
        StackType.Currency => Inventory.InstanceReadonly.currency[(CurrencyType)index].GetLimit(),
        _ => throw new NotImplementedException(nameof(GetLimit)),
    });

    public readonly bool IsCurrency(CurrencyType type) => stackType == StackType.Currency && index == (int)type;

    public readonly ItemStack WithAmount(int newAmount) => new(stackType, newAmount, itemId, index);

    /// <summary>Multiplies the amount and rounds it up.</summary>
    public readonly ItemStack Multiply(float modifier) => WithAmount((int)MathF.Ceiling(amount * modifier));

    public readonly IEnumerable<ItemStack> AsEnumerable() => stackType == StackType.Nothing ? [] : [this];

    public static implicit operator ItemStack[](ItemStack stack) => stack.exists ? [stack] : [];

    public static bool operator ==(ItemStack a, ItemStack b) =>
        a.stackType == b.stackType && a.itemId == b.itemId && a.index == b.index;

    public static bool operator !=(ItemStack a, ItemStack b) => !(a == b);

    public readonly bool Equals(ItemStack other) => this == other && amount == other.amount;

    public override readonly bool Equals(object? other) => other is ItemStack stack && Equals(stack);

    /// <summary>Whether both stacks contain the same thing, in any amount. Less strict than <c>==</c>.</summary>
    /// <remarks>Scores of the puzzle count as the same thing even if they are for different goals.</remarks>
    public readonly bool EqualsType(ItemStack other) => stackType == other.stackType && stackType switch
    {
        StackType.Currency => index == other.index,
        StackType.BlastMoves or StackType.EventScore or StackType.SurpriseDecorSlot => itemId == other.itemId,
        StackType.ExpeditionItem => itemId == other.itemId && index == other.index,
        _ => !IsAnyItem || itemId == other.itemId,
    };

    public override readonly string ToString() => exists ? ToControlString() : "-";

    /// <summary>Returns the stack in the format of <see cref="ItemStackStringConverter"/>. Unlike <see cref="ToString"/>, also writes empty stacks.</summary>
    public readonly string ToControlString()
    {
        string text = $"{amount} {stackType}";
        return stackType switch
        {
            StackType.Currency => $"{text} {(CurrencyType)index}",
            StackType.BlastScore => $"{text} Modules.BlastGoal",
            StackType.ExpeditionItem => $"{text} {itemId.ToKeyString()} {index}",
            StackType.EventScore or StackType.SurpriseDecorSlot => $"{text} {itemId.ToKeyString()}",
            _ => IsAnyItem ? $"{text} {itemId.ToKeyString()}" : text,
        };
    }

    public override readonly int GetHashCode()
    {
        unchecked
        {
            int hash = (int)stackType;
            hash = (hash * 397) ^ (int)itemId;
            hash = (hash * 397) ^ index;
            return (hash * 397) ^ amount;
        }
    }
}
