namespace Corvane;

// The methods that create stacks of each type. Most stacks only contain the id of their record. Others also need an index, which ItemStack.index describes.
public partial struct ItemStack
{
    // Currencies and other numbers of the player or the town:
    public static ItemStack Currency(CurrencyType type, int amount) => new(StackType.Currency, amount, index: (int)type);
    public static ItemStack Cash(int amount) => Currency(CurrencyType.Cash, amount);
    public static ItemStack Money(int amount) => Currency(CurrencyType.Money, amount);
    public static ItemStack BlastEnergy(int amount) => Currency(CurrencyType.BlastEnergy, amount);
    public static ItemStack ExpeditionEnergy(int amount) => Currency(CurrencyType.ExpeditionEnergy, amount);
    public static ItemStack Experience(int amount) => new(StackType.Experience, amount);
    public static ItemStack Population(int amount) => new(StackType.Population, amount);
    public static ItemStack Prosperity(int amount) => new(StackType.Prosperity, amount);

    // What the player owns:
    public static ItemStack Item(ItemData item, int amount) => new(StackType.Item, amount, item.itemId);
    public static ItemStack SpecialItem(SpecialItemData item, int amount) => new(StackType.SpecialItem, amount, item.itemId);
    public static ItemStack Chest(DropTable table, int amount) => new(StackType.DropTable, amount, table.itemId);
    public static ItemStack Ticket(TicketData ticket, int amount) => Ticket(ticket.itemId, amount);
    public static ItemStack Ticket(ItemId ticket, int amount) => new(StackType.Ticket, amount, ticket);
    public static ItemStack FarmDecor(DecorData decor, int amount) => new(StackType.FarmDecor, amount, decor.itemId);
    public static ItemStack CitySlotSkin(CitySlotSkinData skin, int amount) => new(StackType.CitySlotSkin, amount, skin.itemId);

    /// <summary>Creates a stack for an avatar. Its amount is 0, because an avatar is either owned or not.</summary>
    public static ItemStack Avatar(AvatarData avatar) => new(StackType.AvatarItem, 0, avatar.itemId);

    /// <summary>Creates a stack for a decoration of the town.</summary>
    /// <param name="duplicate">Whether the player already had the decoration.</param>
    public static ItemStack SurpriseDecor(CitySurpriseDecorSlotData slot, bool duplicate) =>
        new(StackType.SurpriseDecorSlot, 1, slot.itemId, index: duplicate ? 1 : 0);

    // Events and expeditions:
    public static ItemStack EventCostItem(EventCostItem item, int amount) => new(StackType.EventCostItem, amount, item.itemId);
    public static ItemStack EventScore(EventData data, int amount) => new(StackType.EventScore, amount, data.itemId);

    public static ItemStack ExpeditionPowerItem(ExpeditionPowerItem item, int amount) =>
        new(StackType.ExpeditionPowerItem, amount, item.itemId);

    public static ItemStack ExpeditionCommonItem(ExpeditionCommonItemData item, int amount) =>
        new(StackType.ExpeditionCommonItem, amount, item.itemId);

    /// <summary>Creates a stack for the item that a goal of an expedition yields. It is identified by the expedition and the goal's number.</summary>
    public static ItemStack ExpeditionItem(ExpeditionNode node, int amount) =>
        new(StackType.ExpeditionItem, amount, node.ItemId, index: (int)node.fileId);

    // The puzzle, whose code name is "blast":
    public static ItemStack BlastExpendable(BlastExpendableItemData item, int amount) =>
        new(StackType.BlastExpendableItem, amount, item.itemId);

    /// <summary>Creates a stack for further moves on a puzzle board.</summary>
    /// <param name="tiles">The board's tile set, which determines the icon. Null for the icon of the first tile set.</param>
    public static ItemStack BlastMoves(int amount, BlastTilesData? tiles = null) => new(StackType.BlastMoves, amount, tiles);

    /// <summary>Creates a stack for progress towards a goal of a puzzle board.</summary>
    /// <param name="containerId">The record that contains the collected tile or effect, such as the board's tile set.</param>
    /// <param name="tileId">The number of the tile or effect in that record.</param>
    public static ItemStack BlastScore(ItemId containerId, BlastGoal goal, FileId tileId, int amount) =>
        new(StackType.BlastScore, amount, containerId, index: goal.ToByte(), extra: tileId);
}
