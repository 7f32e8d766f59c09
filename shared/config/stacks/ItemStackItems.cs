namespace Corvane;

/// <summary>Properties that return the record or other content of a stack.</summary>
/// <remarks>
/// If a property doesn't fit the stack's type, it returns null if it is nullable, and otherwise throws an exception. If
/// the record doesn't exist, all properties throw, except <c>expeditionItemNode</c>.
/// </remarks>
public static class ItemStackItems
{
    extension(ItemStack stack)
    {
        public CurrencyType currencyType =>
            stack.stackType == StackType.Currency ? (CurrencyType)stack.index : throw new ArgumentException("Not a currency");

        public BlastExpendableItemData BlastExpendableItem =>
            stack.Required<BlastExpendableItemData>(StackType.BlastExpendableItem, "Not a blast expendable item");

        public BlastGoal blastGoal =>
            stack.stackType == StackType.BlastScore ? BlastGoal.FromByte((byte)stack.index) : throw new ArgumentException("Not a score");

        public DropTable dropTable => stack.Required<DropTable>(StackType.DropTable, "Not a drop table");

        public AvatarData avatar => stack.Required<AvatarData>(StackType.AvatarItem, "Not a avatar");

        public DecorData decorData => stack.Required<DecorData>(StackType.FarmDecor, "Not a decor");

        public CitySlotSkinData citySlotSkin => stack.Required<CitySlotSkinData>(StackType.CitySlotSkin, "Not a skin");

        public CitySurpriseDecorSlotData surpriseDecor =>
            stack.Required<CitySurpriseDecorSlotData>(StackType.SurpriseDecorSlot, "Not a surprise decor");

        public TicketData? ticket => stack.Optional<TicketData>(StackType.Ticket);

        public ItemData? item => stack.Optional<ItemData>(StackType.Item);

        public SpecialItemData? specialItem => stack.Optional<SpecialItemData>(StackType.SpecialItem);

        public EventCostItem? eventCostItem => stack.Optional<EventCostItem>(StackType.EventCostItem);

        public ExpeditionPowerItem? powerItem => stack.Optional<ExpeditionPowerItem>(StackType.ExpeditionPowerItem);

        public EventData? eventData => stack.Optional<EventData>(StackType.EventScore);

        public ExpeditionCommonItemData? expeditionCommonItem =>
            stack.Optional<ExpeditionCommonItemData>(StackType.ExpeditionCommonItem);

        /// <summary>The goal of an expedition that yields the item. Null for other stacks, or if the goal no longer exists.</summary>
        public ExpeditionNode? expeditionItemNode => stack.stackType == StackType.ExpeditionItem
            ? GameData.As<ExpeditionData>(stack.itemId)?[(FileId)stack.index]
            : null;

        T Required<T>(StackType type, string failure) where T : GameItem =>
            stack.Optional<T>(type) ?? throw new ArgumentException(failure);

        T? Optional<T>(StackType type) where T : GameItem =>
            stack.stackType == type ? GameData.As<T>(stack.itemId, throwOnNotFound: true) : null;
    }
}
