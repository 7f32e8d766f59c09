namespace Corvane.Gallery;

/// <summary>Makes offers available in the gallery that usually appear only at certain times, or only for some players.</summary>
static class RareOffers
{
    /// <summary>Changes the settings of the loaded offers. The changes last until the game loads its content again.</summary>
    public static void MakeAvailable()
    {
        foreach (var promo in GameData.All<PromoData>())
            switch (promo)
            {
                case DailyOfferMaterialsPromoData materials:
                    materials.level = 1;
                    materials.payingRequirement = PayingRequirement.None;
                    break;
                case CurrencyOfferPromoData currency:
                    currency.purchasePromoRequirements = new();
                    currency.noBuyTime = Duration.Zero;
                    break;
                case MultiPackageOfferPromoData packages:
                    packages.purchasePromoRequirements = new();
                    // The offer no longer depends on the event to which it belongs.
                    packages.eventData = null;
                    break;
                case CashTreeOfferPromoData tree:
                    tree.purchasePromoRequirements = new();
                    break;
                case FarrowindMigrationPromoData:
                    promo.enabled.settingsEnabled = true;
                    break;
            }
    }
}
