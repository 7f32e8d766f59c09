using Corvane.Modules;

namespace Corvane;

/// <summary>An entry in the shop that shows a building or decoration of the town. The player buys it in the town, not in the shop.</summary>
public class ShopCityItemData : ShopItemData
{
    public CitySlotData slotData = null!;

    /// <summary>Always null, because the player pays at the building site in the town.</summary>
    public override IEnumerable<ItemStack>? Cost => null;

    public override Requirement? GetRequirement() => PlayerCity.GetSlotRequirement(slotData);

    public override float GetSize() => 300;
}
