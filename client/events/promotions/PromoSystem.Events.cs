namespace Corvane.Events;

// Finds events. All lists are sorted by the time at which the player's progress was created. Events without progress come first.
public static partial class PromoSystem
{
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
}
