namespace Corvane;

/// <summary>The type of an <see cref="ItemStack"/>'s content. Saved profiles contain the values: never change or reuse one.</summary>
public enum StackType
{
    Nothing = 0,
    Currency = 1,
    Experience = 2,
    Item = 3,
    DropTable = 4,
    Population = 8,
    Prosperity = 9,
    BlastScore = 10,
    SpecialItem = 12,
    AvatarItem = 13,
    Ticket = 14,
    BlastMoves = 15,
    FarmDecor = 16,
    CitySlotSkin = 17,
    BlastExpendableItem = 18,
    EventCostItem = 19,
    ExpeditionPowerItem = 20,
    EventScore = 21,
    ExpeditionItem = 22,
    ExpeditionCommonItem = 23,
    SurpriseDecorSlot = 24,
}
