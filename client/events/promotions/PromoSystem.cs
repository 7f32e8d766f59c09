namespace Corvane.Events;

/// <summary>Starts promotions, which are offers and events, and finds those that the player can see.</summary>
/// <remarks>PromoSystem.AutoScreens.cs opens the screens of events and offers automatically.</remarks>
public static partial class PromoSystem
{
    static readonly PerRun<PromoRegistry> Run = new(() => new(), registry => registry.Clear());

    // Events. All lists are sorted by the time at which the player's progress was created. Events without progress come first.

    /// <summary>All events, including those that are over or haven't started yet.</summary>
    public static IEnumerable<PromoBehaviour> AllEvents =>
        Run.Value.Behaviours.Where(promo => promo.Data is EventData).OrderBy(promo => promo.Progress?.started ?? Timestamp.Null);

    /// <summary>The events that are announced or running, and those that still have something to show after their end, such as awards.</summary>
    public static IEnumerable<PromoBehaviour> GameEvents => AllEvents.Where(promo => promo.IsActivePromo || promo.CanShowAfterFinish);

    /// <summary>The events for which <see cref="PromoBehaviour.IsActivePromo"/> is true, except those with <c>DryRun</c>, which are never shown.</summary>
    public static IEnumerable<PromoBehaviour> ActiveGameEvents => AllEvents.Where(promo => promo.IsActivePromo && !promo.Data.DryRun);

    /// <summary>The town weeks among the <see cref="GameEvents"/>.</summary>
    public static IEnumerable<CoreEventPromoBehaviour> CoreEvents => GameEvents.OfType<CoreEventPromoBehaviour>();

    /// <summary>The oldest of the <see cref="ActiveGameEvents"/> that have a shop, or null.</summary>
    public static IEventWithShopBehavior? EventShop => ActiveGameEvents.OfType<IEventWithShopBehavior>().FirstOrDefault();

    /// <summary>The icons for the main screen. Those added by <see cref="SetPickedEventIcon"/> come first.</summary>
    public static IEnumerable<IPromoIconMediator> ActiveEventsIconList =>
        Run.Value.PickedIcons.Concat(
            GameEvents.Where(promo => promo.HasProgressData).Select(promo => promo.GetPromoIconMediator()).OfType<IPromoIconMediator>());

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

    /// <summary>Returns whether the <see cref="EventShop"/> sells something for this currency.</summary>
    public static bool HasEventShopWithCurrency(SpecialItemData item) =>
        EventShop?.ShopData.EnumerateCurrencies().Any(currency => item.Equals(currency.currencyData)) == true;

    /// <summary>Adds an icon that stays on the main screen until the next login. It replaces an earlier icon of the same promotion.</summary>
    public static void SetPickedEventIcon(IPromoIconMediator icon)
    {
        Run.Value.PickedIcons.RemoveAll(picked => picked.Config == icon.Config);
        Run.Value.PickedIcons.Add(icon);
        EventManager.Instance.Dispatch(new EventIconView.EventViewUpdate());
    }

    /// <summary>Returns the offers with a page of their own. Events have no such pages, so their <c>ShowOnMainScreen</c> is always false.</summary>
    static IEnumerable<PromoBehaviour> GetPages(PromoLocationType location) =>
        GetActivePromos(location)
            .Where(promo => promo.Data is { ShowOnMainScreen: true, DryRun: false })
            .OrderBy(promo => promo.TimeRange?.end ?? Timestamp.Maximum);
}
