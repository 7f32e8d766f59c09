using Corvane.Gui;

namespace Corvane.Events;

/// <summary>A package of materials that changes daily. The player can buy one package a day.</summary>
public sealed class DailyOfferMaterialsPromoBehaviour(DailyOfferMaterialsPromoData data) : BankOfferPromoBehaviour(data)
{
    /// <summary>Whether the offer is active. True even after its end, because the old package stays on sale until a new one replaces it.</summary>
    public override bool IsActivePromo => HasProgressData;

    public override Task<UIScreen?> ShowScreen(bool autoshow = false)
    {
        // From now on, the main screen doesn't say that a package ends soon. Only the dot of the offer's page does, once after each opening.
        HidePromoTipInHud();
        AllowDotTipAgain();
        return base.ShowScreen(autoshow);
    }

    /// <summary>Called when a package's time is up. The offer itself continues.</summary>
    /// <remarks>The main screen then calls <see cref="PromoSystem.TryShowAny"/>, which replaces the package if the player isn't busy.</remarks>
    protected override void OnCompleteTimer() => EventManager.Instance.Dispatch(new Changed());
}
