using Corvane.Gui;
using Corvane.Services;
using Corvane.Story;

namespace Corvane.Events;

/// <summary>A new look for a place of the town. A scene may lead to it, and another one thank for it.</summary>
public sealed class CitySlotSkinPromoBehaviour(CitySlotSkinPromoData data) : PromoBehaviour(data), ICustomPromoResult, IPromoImageProvider, IPromoTicketProvider
{
    /// <summary>The look that is sold.</summary>
    public CitySlotSkinData? Skin => data.skin;

    public AssetReferenceTexture PromoImage => data.image;
    public PromoTicketType TicketType => data.ticketType;
    public int TicketDiscount => data.ticketDiscount;

    /// <summary>A look that can't be taken off isn't a thing that one has.</summary>
    public async Task ShowRewards(IReadOnlyList<ItemStack> rewards)
    {
        await IAPManager.ShowSuccessBuyScreen([.. rewards.Where(stack => stack.stackType != StackType.CitySlotSkin || stack.citySlotSkin is { removable: true })]);
        await Scenario.Start(data.finishScenario);
    }

    protected override async Task<UIScreen?> ShowScreenInternal(bool autoshow)
    {
        if (IsFirstShow)
            await Scenario.Start(data.beginScenario);
        return await base.ShowScreenInternal(autoshow);
    }
}
