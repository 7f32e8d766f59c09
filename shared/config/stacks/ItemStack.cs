using Corvane.Modules;

namespace Corvane;

/// <summary>An amount of something, such as an item or a currency. Costs, rewards, orders and counts all use this type.</summary>
/// <remarks>
/// The other files of this struct contain the methods that create stacks, the three ways to compare them, and the columns that represent a stack in
/// spreadsheets.
/// </remarks>
[SharedSerializable(SharedSerializableMode.Public)]
public partial struct ItemStack : IEquatable<ItemStack>, IHasLimit
{
    public static readonly ItemStack[] EmptyArray = [];
    public static readonly ItemStack None;

    public StackType stackType;

    /// <summary>The record that the stack contains, or <see cref="ItemId.None"/> for types without a record, such as currencies.</summary>
    public ItemId itemId;

    /// <summary>Further data that some types need. It is 0 for all others.</summary>
    /// <remarks>
    /// Contains the <see cref="CurrencyType"/> of a currency, the packed <see cref="BlastGoal"/> of a puzzle score, the id of the node to which an expedition's
    /// item belongs, or 1 for a decoration that the player already had. Instead of converting it, read the properties for these types:
    /// <c>currencyType</c>, <c>blastGoal</c> and <c>expeditionItemNode</c> in <see cref="ItemStackItems"/>, and <see cref="IsDuplicateDecor"/>.
    /// </remarks>
    public int index;

    public int amount;

    /// <summary>Additional data that is neither saved nor compared. Methods that return a changed stack, such as <see cref="WithAmount"/>, drop it.</summary>
    [NonSerialized] public object? extra;

    public ItemStack(StackType type, int amount, ItemId itemId = ItemId.None, int index = 0, object? extra = null)
    {
        stackType = type;
        this.amount = amount;
        this.itemId = itemId;
        this.index = index;
        this.extra = extra;
    }

    /// <summary>Whether the stack contains anything: an avatar, or a positive amount of something else.</summary>
    public readonly bool exists => stackType != StackType.Nothing && (stackType == StackType.AvatarItem || amount > 0);

    /// <summary>Whether the stack contains records that players can own, such as items or tickets, and not a currency or experience.</summary>
    public readonly bool IsAnyItem => ItemStackExtensions.IsAnyItem(stackType);

    /// <summary>Whether the stack is a decoration for the town that the player already had.</summary>
    public readonly bool IsDuplicateDecor => stackType == StackType.SurpriseDecorSlot && index != 0;

    /// <summary>The maximum amount of the item that a player can own, or 0 for no limit. Currencies have no such limit, see <see cref="GetLimit"/>.</summary>
    public readonly int Limit =>
        IsAnyItem && GameData.As<GameItem>(itemId, throwOnNotFound: true) is IHasLimit limited ? limited.Limit : 0;

    /// <summary>Returns this stack with the amount at which its automatic growth stops, or <see cref="int.MaxValue"/> if no limit is defined.</summary>
    /// <remarks>Players can own more than that, unlike with <see cref="Limit"/>. Supports only currencies and event items.</remarks>
    public readonly ItemStack GetLimit() => WithAmount(stackType switch
    {
        StackType.EventCostItem => EventCostItemAmount.GetLimit(this.eventCostItem!),
        StackType.Currency => Inventory.InstanceReadonly.currency[(CurrencyType)index].GetLimit(),
        _ => throw new NotImplementedException(nameof(GetLimit)),
    });

    public readonly bool IsCurrency(CurrencyType type) => stackType == StackType.Currency && index == (int)type;

    /// <summary>Returns another amount of the same content, without <see cref="extra"/>.</summary>
    public readonly ItemStack WithAmount(int newAmount) => new(stackType, newAmount, itemId, index);

    /// <summary>Multiplies the amount and rounds it up.</summary>
    public readonly ItemStack Multiply(float modifier) => WithAmount((int)MathF.Ceiling(amount * modifier));

    /// <summary>Returns a list with this stack, even if its amount is 0. Empty only for the type <see cref="StackType.Nothing"/>.</summary>
    public readonly IEnumerable<ItemStack> AsEnumerable() => stackType == StackType.Nothing ? [] : [this];

    /// <summary>Returns an array with this stack, so that it can be passed to methods for several stacks. Empty if <see cref="exists"/> is false.</summary>
    public static implicit operator ItemStack[](ItemStack stack) => stack.exists ? [stack] : [];

    public override readonly string ToString() => exists ? ToControlString() : "-";

    /// <summary>Returns the stack in the format of <see cref="ItemStackStringConverter"/>. Unlike <see cref="ToString"/>, also writes empty stacks.</summary>
    public readonly string ToControlString()
    {
        string text = $"{amount} {stackType}";
        return stackType switch
        {
            StackType.Currency => $"{text} {(CurrencyType)index}",
            // The name of the goal's type stands for every goal. This is enough, because scores are never read back from their text.
            StackType.BlastScore => $"{text} Modules.BlastGoal",
            StackType.ExpeditionItem => $"{text} {itemId.ToKeyString()} {index}",
            StackType.EventScore or StackType.SurpriseDecorSlot => $"{text} {itemId.ToKeyString()}",
            _ => IsAnyItem ? $"{text} {itemId.ToKeyString()}" : text,
        };
    }
}
