/*
 * Ties each kind of offer data to the behaviour that runs it, and adds the migration button to the
 * HUD. The entries hold factories, so listing the parts creates no behaviour or button yet. A new
 * kind of offer data with its own behaviour needs an entry here.
 */
using Corvane.Gui.Events;
using Corvane.Gui.Shell;

namespace Corvane.Events;

/// <summary>Registers the limited-time offers.</summary>
public sealed class OffersFeature : Feature
{
    /// <summary>
    /// Each read builds a new list with new part objects.
    /// </summary>
    public override IEnumerable<IFeaturePart> Parts =>
    [
        new HudPart(HudArea.Events, 500, () => new FarrowindMigrationButton()),
        new PromoKind<BankOfferPromoData>(data => new BankOfferPromoBehaviour(data)),
        new PromoKind<SeasonPassBankOfferPromoData>(data => new SeasonPassOfferPromoBehaviour(data)),
        new PromoKind<BankBarnOfferPromoData>(data => new BarnOfferPromoBehaviour(data)),
        new PromoKind<DailyOfferMaterialsPromoData>(data => new DailyOfferMaterialsPromoBehaviour(data)),
        new PromoKind<CitySlotSkinPromoData>(data => new CitySlotSkinPromoBehaviour(data)),
        new PromoKind<CurrencyOfferPromoData>(data => new CurrencyOfferPromoBehaviour(data)),
        new PromoKind<MoneyDeficitPackagesPromoData>(data => new MoneyDeficitPromoBehaviour(data)),
        new PromoKind<MultiPackageOfferPromoData>(data => new MultiOfferMultiPromoBehaviour(data)),
        new PromoKind<FarrowindMigrationPromoData>(data => new FarrowindMigrationPromoBehavior(data)),
    ];
}
