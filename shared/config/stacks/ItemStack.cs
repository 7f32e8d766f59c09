using Corvane.Modules;

namespace Corvane;

/// <summary>
/// An amount of something: the one form in which costs, rewards, drops, orders and counts are stated.
/// A stack is a value; every operation gives a new one.
/// </summary>
/// <remarks>
/// <c>==</c> asks whether two stacks are of the same thing, <see cref="Equals(ItemStack)"/> also compares the amounts.
/// A dictionary keyed by the thing needs a comparer of its own.
/// </remarks>
[SharedSerializable(SharedSerializableMode.Public)]
public partial struct ItemStack : IEquatable<ItemStack>, IHasLimit
{
    public static readonly ItemStack[] EmptyArray = [];
    public static readonly ItemStack None;

    public StackType stackType;

    /// <summary>The configuration item, or none for kinds that need no item.</summary>
    public ItemId itemId;

    /// <summary>What the kind needs besides: the currency, a packed goal, a component's number, a duplicate's mark.</summary>
    public int index;

    public int amount;

    /// <summary>Travels with copies of the stack, but is neither stored nor compared, and derived stacks drop it.</summary>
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

    /// <summary>An avatar is owned or not, so its stack has no amount.</summary>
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

    /// <summary>There is something in the stack: an avatar, or a positive amount of anything else.</summary>
    public readonly bool exists => stackType != StackType.Nothing && (stackType == StackType.AvatarItem || amount > 0);

    /// <summary>The stack is of a kind whose configuration items can be owned.</summary>
    public readonly bool IsAnyItem => ItemStackExtensions.IsAnyItem(stackType);

    /// <summary>How many a player may hold at most; 0 for as many as there are.</summary>
    public readonly int Limit =>
        IsAnyItem && GameData.As<GameItem>(itemId, throwOnNotFound: true) is IHasLimit limited ? limited.Limit : 0;

    /// <summary>As much as the player can hold at present.</summary>
    public readonly ItemStack GetLimit() => WithAmount(stackType switch
    {
        StackType.EventCostItem => EventCostItemAmount.GetLimit(this.eventCostItem!),
        StackType.Currency => Inventory.InstanceReadonly.currency[(CurrencyType)index].GetLimit(),
        _ => throw new NotImplementedException(nameof(GetLimit)),
    });

    public readonly bool IsCurrency(CurrencyType type) => stackType == StackType.Currency && index == (int)type;

    public readonly ItemStack WithAmount(int newAmount) => new(stackType, newAmount, itemId, index);

    /// <summary>The amount is rounded up, so a share of something is never nothing.</summary>
    public readonly ItemStack Multiply(float modifier) => WithAmount((int)MathF.Ceiling(amount * modifier));

    public readonly IEnumerable<ItemStack> AsEnumerable() => stackType == StackType.Nothing ? [] : [this];

    public static implicit operator ItemStack[](ItemStack stack) => stack.exists ? [stack] : [];

    public static bool operator ==(ItemStack a, ItemStack b) =>
        a.stackType == b.stackType && a.itemId == b.itemId && a.index == b.index;

    public static bool operator !=(ItemStack a, ItemStack b) => !(a == b);

    public readonly bool Equals(ItemStack other) => this == other && amount == other.amount;

    public override readonly bool Equals(object? other) => other is ItemStack stack && Equals(stack);

    /// <summary>Both count the same thing, wherever <c>==</c> is stricter than players are.</summary>
    public readonly bool EqualsType(ItemStack other) => stackType == other.stackType && stackType switch
    {
        StackType.Currency => index == other.index,
        StackType.BlastMoves or StackType.EventScore or StackType.SurpriseDecorSlot => itemId == other.itemId,
        StackType.ExpeditionItem => itemId == other.itemId && index == other.index,
        _ => !IsAnyItem || itemId == other.itemId,
    };

    public override readonly string ToString() => exists ? ToControlString() : "-";

    /// <summary>The text form that the parser reads, also for a stack of nothing.</summary>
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
