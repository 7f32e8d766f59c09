using Corvane.Gui;

namespace Corvane.Events;

/// <summary>A package of materials that changes daily. The player can buy one package a day.</summary>
public sealed class DailyOfferMaterialsPromoBehaviour(DailyOfferMaterialsPromoData data) : BankOfferPromoBehaviour(data)
{
    /// <summary>Whether the offer is active. True even after its end, because the old package stays on sale until a new one replaces it.</summary>
    public override bool IsActivePromo => HasProgressData;

    /// <summary>Opens the offer. From then on, only the dot of its page tells the player that a package ends soon, not the main screen.</summary>
    public override Task<UIScreen?> ShowScreen(bool autoshow = false)
    {
        HidePromoTipInHud();
        AllowDotTipAgain();
        return base.ShowScreen(autoshow);
    }

    /// <summary>Called when a package's time is up. The offer itself continues.</summary>
    /// <remarks>The icons on the main screen follow this change, and call <see cref="PromoSystem.TryShowScreen"/>, which replaces the package.</remarks>
    protected override void OnCompleteTimer() => EventManager.Instance.Dispatch(new Changed());
}
