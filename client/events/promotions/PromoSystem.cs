namespace Corvane.Events;

/// <summary>Finds promotions, which are offers and events. Each one that is running or can start has a <see cref="PromoBehaviour"/>.</summary>
/// <remarks>
/// Active promotions are those that are running, and events that are over but whose results the player hasn't seen yet. Promotions with <c>DryRun</c> are
/// never shown: they only measure how many players would get them. PromoSystem.AutoScreens.cs opens the screens of promotions automatically.
/// </remarks>
public static partial class PromoSystem
{
    static readonly PerRun<PromoRegistry> Run = new(() => new(), registry => registry.Clear());

    /// <summary>All events, including those that are over or haven't started yet. The oldest comes first.</summary>
    public static IEnumerable<PromoBehaviour> AllEvents =>
        Run.Value.Behaviours.Where(promo => promo.Data is EventData).OrderBy(promo => promo.Progress?.started ?? Timestamp.Null);

    /// <summary>The active events, and those that still have something to show after their end. The oldest comes first.</summary>
    public static IEnumerable<PromoBehaviour> GameEvents => AllEvents.Where(promo => promo.IsActivePromo || promo.CanShowAfterFinish);

    /// <summary>The active events that are shown to the player. The oldest comes first.</summary>
    public static IEnumerable<PromoBehaviour> ActiveGameEvents =>
        GetActivePromos(PromoLocationType.Home | PromoLocationType.Expedition).Where(promo => promo.Data is EventData { DryRun: false });

    /// <summary>The town weeks among the <see cref="GameEvents"/>.</summary>
    public static IEnumerable<CoreEventPromoBehaviour> CoreEvents => GameEvents.OfType<CoreEventPromoBehaviour>();

    public static IEventWithShopBehavior? EventShop => ActiveGameEvents.OfType<IEventWithShopBehavior>().FirstOrDefault();

    /// <summary>The icons for the main screen. Those added by <see cref="SetPickedEventIcon"/> come first.</summary>
    public static IEnumerable<IPromoIconMediator> ActiveEventsIconList =>
        Run.Value.PickedIcons.Concat(
            GameEvents.Where(promo => promo.HasProgressData).Select(promo => promo.GetPromoIconMediator()).OfType<IPromoIconMediator>());

    /// <summary>Creates the behaviours of all promotions. Called at each start of the game, after the login.</summary>
    public static void Init() => Run.Value.Open();

    /// <summary>Starts all promotions that are triggered by an action of the player.</summary>
    /// <param name="delta">The amount, for actions that have one, such as spending coins.</param>
    /// <returns>A task that completes when all of them have started.</returns>
    public static Task CheckTriggers(PromoTriggers trigger, int? delta = null) => Run.Value.CheckTriggers(trigger, delta);

    /// <summary>Adds an icon that stays on the main screen until the next login. It replaces an earlier icon of the same promotion.</summary>
    public static void SetPickedEventIcon(IPromoIconMediator icon)
    {
        Run.Value.PickedIcons.RemoveAll(picked => picked.Config == icon.Config);
        Run.Value.PickedIcons.Add(icon);
        EventManager.Instance.Dispatch(new EventIconView.EventViewUpdate());
    }

    public static bool HasEventShopWithCurrency(SpecialItemData item) =>
        EventShop?.ShopData.EnumerateCurrencies().Any(currency => item.Equals(currency.currencyData)) == true;

    /// <summary>Returns the active promotions of a location, both offers and events. The oldest comes first.</summary>
    public static IEnumerable<PromoBehaviour> GetActivePromos(PromoLocationType location) =>
        Run.Value.Behaviours.Where(promo => (promo.Data.location & location) != 0 && promo.IsActivePromo).OrderBy(promo => promo.Progress!.started);

    // The following methods return only offers.

    public static IEnumerable<BankOfferPromoBehaviour> GetActiveBankPromos(BankType bank) => GetActivePromos(PromoLocationType.Home)
        .OfType<BankOfferPromoBehaviour>().Where(offer => offer.Data.bankType == bank && offer.Data.ShowOfferInBank && offer.IsVisible);

    /// <summary>Returns the offers that have their own page and something to sell. The one that ends first comes first.</summary>
    public static IEnumerable<PromoBehaviour> GetActivePromosForMainScreen(PromoLocationType location) =>
        GetPages(location).Where(promo => promo.IsVisible);

    /// <summary>Returns those of the <see cref="GetActivePromosForMainScreen"/> that may open automatically.</summary>
    public static IEnumerable<PromoBehaviour> GetActivePromosForForceShow(PromoLocationType location) =>
        GetActivePromosForMainScreen(location).Where(promo => promo.CanForceShow);

    /// <summary>Returns offers that sell nothing at the moment but will return soon.</summary>
    public static IEnumerable<PromoBehaviour> GetCooldownedPromos(PromoLocationType location) =>
        GetPages(location).Where(promo => promo.Progress is { IsCooldown: true });

    static IEnumerable<PromoBehaviour> GetPages(PromoLocationType location) =>
        GetActivePromos(location)
            .Where(promo => promo.Data is { ShowOnMainScreen: true, DryRun: false })
            .OrderBy(promo => promo.TimeRange?.end ?? Timestamp.Maximum);
}
