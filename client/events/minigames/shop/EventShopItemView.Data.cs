using Corvane.Events;

namespace Corvane.Gui.Events;

public sealed partial class EventShopItemView
{
    static readonly Lkey AllBoughtText = new("Digger.EventShop.Bought", "Sold out"), PlayerHasItemText = new("Digger.EventShop.Exists", "You own it");

    /// <summary>An offer as it was when the shop was last updated. After each purchase, the shop creates new data.</summary>
    /// <param name="onBuyItemCallback">Called with <see cref="Index"/> when the player has seen the purchased item and the shop is still open.</param>
    public sealed record Data(EventShopItemData itemInfo, IEventWithShopBehavior behavior, Action<int> onBuyItemCallback)
    {
        /// <summary>Stands for the next copy of a decoration that the player will place, instead of the index of an existing copy.</summary>
        const int NextCopy = -1;

        public int Index => itemInfo.index;
        public ItemStack Item => itemInfo.item.item;
        public ItemStack[] Cost => itemInfo.cost;

        /// <summary>How often the player can still buy the item.</summary>
        public int InStockAmount => Math.Max(0, itemInfo.item.buyLimit - itemInfo.boughtAmount);

        /// <summary>Whether the offer is a skin that the player already has, in the town or in the inventory.</summary>
        public bool PlayerHasSkin { get; } = itemInfo.item.item is { stackType: StackType.CitySlotSkin } skin
            && (Inventory.InstanceReadonly.Count(skin) > 0 || PlayerCity.InstanceReadonly.HasSkin(skin.citySlotSkin));

        /// <summary>The unmet requirements for placing the item on the farm: a level, a population or both. Null if there are none.</summary>
        public Requirement? Requirement { get; } =
            itemInfo.item.item is { stackType: StackType.FarmDecor } decor ? decor.decorData.GetRequirement(NextCopy) : null;

        /// <summary>Whether the player can never buy the item again during this event. The shop puts such offers last.</summary>
        public bool IsSoldOut => PlayerHasSkin || InStockAmount == 0;

        /// <summary>A short text that says why the player can't buy the item. Null if the player can.</summary>
        public LString? Obstacle => this switch
        {
            { Requirement: { type: Requirement.Type.Level, value: var level } } => GlobalKeys.LevelNumber[level],
            { Requirement: { } missing } => missing.ToLStringShort(),
            { InStockAmount: 0 } => AllBoughtText,
            { PlayerHasSkin: true } => PlayerHasItemText,
            _ => null,
        };
    }
}
