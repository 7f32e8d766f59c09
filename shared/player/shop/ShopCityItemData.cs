using Corvane.Modules;

namespace Corvane;

/// <summary>Shows something that can be built in the city.</summary>
public class ShopCityItemData : ShopItemData
{
    public CitySlotData slotData = null!;

    /// <summary>It is paid for where it stands.</summary>
    public override IEnumerable<ItemStack>? Cost => null;

    public override Requirement? GetRequirement() => PlayerCity.GetSlotRequirement(slotData);

    public override float GetSize() => 300;
}
