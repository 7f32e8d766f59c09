using Corvane.Modules;

namespace Corvane;

/// <summary>A building or decoration that the shop only shows. The player buys it in the town, at its building site.</summary>
public class ShopCityItemData : ShopItemData
{
    public CitySlotData slotData = null!;

    /// <summary>Always null, because the player pays at the building site in the town.</summary>
    public override IEnumerable<ItemStack>? Cost => null;

    public override Requirement? GetRequirement() => PlayerCity.GetSlotRequirement(slotData);

    public override float GetSize() => 300;
}
