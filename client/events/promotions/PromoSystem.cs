namespace Corvane.Events;

/// <summary>Starts promotions, which are offers and events, and finds those that the player can see.</summary>
/// <remarks>PromoSystem.Events.cs finds events. PromoSystem.AutoScreens.cs opens the screens of events and offers automatically.</remarks>
public static partial class PromoSystem
{
    static readonly PerRun<PromoRegistry> Run = new(() => new(), registry => registry.Clear());

    /// <summary>Creates a <see cref="PromoBehaviour"/> for each promotion that is running or can start. Called after each login.</summary>
    public static void Init() => Run.Value.Open();

    /// <summary>Starts all promotions that are triggered by an action of the player.</summary>
    /// <param name="delta">The amount, for actions that have one, such as spending coins.</param>
    /// <returns>A task that completes when all of them have started.</returns>
    public static Task CheckTriggers(PromoTriggers trigger, int? delta = null) => Run.Value.CheckTriggers(trigger, delta);

    /// <summary>Returns the promotions of a location for which <see cref="PromoBehaviour.IsActivePromo"/> is true. The oldest comes first.</summary>
    /// <remarks>Includes promotions with <c>DryRun</c>, which are never shown: they only measure how many players would get them.</remarks>
    public static IEnumerable<PromoBehaviour> GetActivePromos(PromoLocationType location) =>
        Run.Value.Behaviours.Where(promo => (promo.Data.location & location) != 0 && promo.IsActivePromo).OrderBy(promo => promo.Progress!.started);

    /// <summary>Returns the offers that the bank sells together with its own packages.</summary>
    public static IEnumerable<BankOfferPromoBehaviour> GetActiveBankPromos(BankType bank) => GetActivePromos(PromoLocationType.Home)
        .OfType<BankOfferPromoBehaviour>().Where(offer => offer.Data.bankType == bank && offer.Data.ShowOfferInBank && offer.IsVisible);

    /// <summary>Returns the offers on the main screen's button: those with a page of their own and something to sell, sorted by their end.</summary>
    public static IEnumerable<PromoBehaviour> GetActivePromosForMainScreen(PromoLocationType location) =>
        GetPages(location).Where(promo => promo.IsVisible);

    /// <summary>Returns those of the <see cref="GetActivePromosForMainScreen"/> that may open automatically.</summary>
    public static IEnumerable<PromoBehaviour> GetActivePromosForForceShow(PromoLocationType location) =>
        GetActivePromosForMainScreen(location).Where(promo => promo.CanForceShow);

    /// <summary>Returns the offers with a page of their own that sell nothing at the moment but will return soon.</summary>
    public static IEnumerable<PromoBehaviour> GetCooldownedPromos(PromoLocationType location) =>
        GetPages(location).Where(promo => promo.Progress is { IsCooldown: true });

    /// <summary>Returns the offers with a page of their own. Events have no such pages, so their <c>ShowOnMainScreen</c> is always false.</summary>
    static IEnumerable<PromoBehaviour> GetPages(PromoLocationType location) =>
        GetActivePromos(location)
            .Where(promo => promo.Data is { ShowOnMainScreen: true, DryRun: false })
            .OrderBy(promo => promo.TimeRange?.end ?? Timestamp.Maximum);
}
