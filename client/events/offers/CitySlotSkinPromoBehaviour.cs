using Corvane.Gui;
using Corvane.Services;
using Corvane.Story;

namespace Corvane.Events;

/// <summary>Sells a skin for a building. A scenario can introduce the offer, and another one can follow the purchase.</summary>
public sealed class CitySlotSkinPromoBehaviour(CitySlotSkinPromoData data) : PromoBehaviour(data), ICustomPromoResult, IPromoImageProvider, IPromoTicketProvider
{
    public CitySlotSkinData? Skin => data.skin;
    public AssetReferenceTexture PromoImage => data.image;
    public PromoTicketType TicketType => data.ticketType;
    public int TicketDiscount => data.ticketDiscount;

    /// <summary>Shows what the player has bought, except for a skin that can't be removed.</summary>
    public async Task ShowRewards(IReadOnlyList<ItemStack> rewards)
    {
        await IAPManager.ShowSuccessBuyScreen([.. rewards.Where(stack =>
            stack.stackType != StackType.CitySlotSkin || stack.citySlotSkin is { removable: true })]);
        await Scenario.Start(data.finishScenario);
    }

    protected override async Task<UIScreen?> ShowScreenInternal(bool autoshow)
    {
        if (IsFirstShow)
            await Scenario.Start(data.beginScenario);
        return await base.ShowScreenInternal(autoshow);
    }
}
