using Corvane.Gui;
using Corvane.Services;
using Corvane.Shell;

namespace Corvane.Events;

/// <summary>Manages all promotions, which are offers and events. Each promotion that is running or can start has a <see cref="PromoBehaviour"/>.</summary>
public static class PromoSystem
{
    static readonly PerRun<Board> Run = new(() => new(), board => board.Clear());

    /// <summary>The events that are running or still have something to show after their end. The oldest comes first.</summary>
    public static IEnumerable<PromoBehaviour> GameEvents => AllEvents.Where(promo => promo.IsActivePromo || promo.CanShowAfterFinish);

    /// <summary>All running events, except those with <c>DryRun</c>, which are never shown.</summary>
    public static IEnumerable<PromoBehaviour> ActiveGameEvents =>
        GetActivePromos(PromoLocationType.Home | PromoLocationType.Expedition).Where(promo => promo.Data is EventData { DryRun: false });

    /// <summary>The town weeks that are running or still have awards to give. The oldest comes first.</summary>
    public static IEnumerable<CoreEventPromoBehaviour> CoreEvents => GameEvents.OfType<CoreEventPromoBehaviour>();

    public static IEventWithShopBehavior? EventShop => ActiveGameEvents.OfType<IEventWithShopBehavior>().FirstOrDefault();

    /// <summary>The icons for the main screen. Those added by <see cref="SetPickedEventIcon"/> come first.</summary>
    public static IEnumerable<IPromoIconMediator> ActiveEventsIconList =>
        Run.Value.PickedIcons.Concat(
            GameEvents.Where(promo => promo.HasProgressData).Select(promo => promo.GetPromoIconMediator()).OfType<IPromoIconMediator>());

    /// <summary>All events, including those that are over or haven't started yet.</summary>
    public static IEnumerable<PromoBehaviour> AllEvents =>
        Run.Value.Behaviours.Where(promo => promo.Data is EventData).OrderBy(promo => promo.Progress?.started ?? Timestamp.Null);

    /// <summary>Creates the behaviours of all promotions. Called at each start of the game, after the login.</summary>
    public static void Init() => Run.Value.Open();

    /// <summary>Adds an icon that stays on the main screen until the next login. It replaces an earlier icon of the same promotion.</summary>
    public static void SetPickedEventIcon(IPromoIconMediator icon)
    {
        Run.Value.PickedIcons.RemoveAll(picked => picked.Config == icon.Config);
        Run.Value.PickedIcons.Add(icon);
        EventManager.Instance.Dispatch(new EventIconView.EventViewUpdate());
    }

    /// <summary>Returns the running promotions of a location. The oldest comes first.</summary>
    public static IEnumerable<PromoBehaviour> GetActivePromos(PromoLocationType location) =>
        Run.Value.Behaviours.Where(promo => (promo.Data.location & location) != 0 && promo.IsActivePromo).OrderBy(promo => promo.Progress!.started);

    /// <summary>Returns the running offers of a location that have their own page. The one that ends first comes first.</summary>
    public static IEnumerable<PromoBehaviour> GetActivePromosForMainScreen(PromoLocationType location) =>
        GetPages(location).Where(promo => promo.IsVisible);

    /// <summary>Returns offers that sell nothing at the moment but will return soon.</summary>
    public static IEnumerable<PromoBehaviour> GetCooldownedPromos(PromoLocationType location) =>
        GetPages(location).Where(promo => promo.Progress is { IsCooldown: true });

    public static IEnumerable<PromoBehaviour> GetActivePromosForForceShow(PromoLocationType location) =>
        GetActivePromosForMainScreen(location).Where(promo => promo.CanForceShow);

    public static IEnumerable<BankOfferPromoBehaviour> GetActiveBankPromos(BankType bank) => GetActivePromos(PromoLocationType.Home)
        .OfType<BankOfferPromoBehaviour>().Where(offer => offer.Data.bankType == bank && offer.Data.ShowOfferInBank && offer.IsVisible);

    /// <summary>Starts all promotions that are triggered by an action of the player.</summary>
    /// <param name="delta">The amount, for actions that have one, such as spending coins.</param>
    /// <returns>A task that completes when all of them have started.</returns>
    public static Task CheckTriggers(PromoTriggers trigger, int? delta = null) => Run.Value.CheckTriggers(trigger, delta);

    /// <inheritdoc cref="PromoForceShowController.Describe"/>
    public static string? DescribeAutoShow() => Run.Value.AutoShow?.Describe();

    public static bool HasEventShopWithCurrency(SpecialItemData item) =>
        EventShop?.ShopData.EnumerateCurrencies().Any(currency => item.Equals(currency.currencyData)) == true;

    /// <summary>Ends the first event whose time is up, and shows its results.</summary>
    /// <returns>A task that completes when the player has closed the results, or null if no event's time is up.</returns>
    public static Task? TryFinishEvent()
    {
        foreach (var promo in AllEvents)
            if (promo.CheckPromoFinish() is { } finish)
                return finish;
        return null;
    }

    public static void TryStartIntroTutorial()
    {
        foreach (var promo in GameEvents.OfType<IEventPromoBehavior>())
            if (promo.TryStartIntroTutorial())
                return;
    }

    /// <summary>Opens an offer, if one may open automatically now.</summary>
    /// <returns>Null if no offer may open.</returns>
    public static Task<UIScreen?>? TryShowScreen() => Run.Value.AutoShow?.TryShowScreen();

    /// <summary>Ends events whose time is up, then opens an offer if one may open.</summary>
    /// <param name="idle">Whether the player is idle, so that only offers are considered.</param>
    public static Task TryShowAny(bool idle) => AutoScreenSystem.TryShowOnly(async run =>
    {
        if (!idle && AutoScreenSystem.TryShow(TryFinishEvent) is { } finish)
            await finish;
        if (run.IsOver || TryShowScreen() is not { } offer)
            return false;
        await WaitForPurchase(offer);
        return true;
    });

    /// <summary>Waits until the player has closed an offer's screen and, after a purchase, has seen the rewards.</summary>
    public static async Task WaitForPurchase(Task<UIScreen?> opening)
    {
        switch (await opening)
        {
            case UIScreen<PurchaseResult?> shop:
                if (await shop is { } result)
                    await result.Presented;
                break;
            case { } screen:
                await screen;
                break;
        }
    }

    static IEnumerable<PromoBehaviour> GetPages(PromoLocationType location) =>
        GetActivePromos(location)
            .Where(promo => promo.Data is { ShowOnMainScreen: true, DryRun: false })
            .OrderBy(promo => promo.TimeRange?.end ?? Timestamp.Maximum);

    /// <summary>Creates the client side of a promotion. Returns null for an event whose feature isn't in this build, because it would have no icon.</summary>
    static PromoBehaviour? CreatePromo(PromoData data) => PromoKind.Find(data)?.CreateBehaviour(data) ?? (data is EventData ? null : new(data));

    /// <summary>Contains all promotions, their triggers and their icons. Filled at login and cleared at a restart.</summary>
    sealed class Board
    {
        readonly Dictionary<PromoData, PromoBehaviour> _promoByData = new(GameItemComparer.Default);
        IPromoTrigger[] _triggers = [];
        Action? _undo;

        /// <summary>Decides which offers open automatically. Null before the login.</summary>
        public PromoForceShowController? AutoShow { get; private set; }

        public List<IPromoIconMediator> PickedIcons { get; } = [];

        /// <summary>The behaviours of all promotions, as a copy of the list, because promotions may start or end while the caller loops through it.</summary>
        public IEnumerable<PromoBehaviour> Behaviours => _promoByData.Values.ToArray();

        public void Open()
        {
            Clear();
            UpdateProgress();
            foreach (var data in GameData.All<PromoData>()
                .Where(data => data.Enabled && Promotions.InstanceReadonly.GetState(data, checkRestartable: true) == PromoState.NotStarted))
                Add(data);
            foreach (var promo in Behaviours)
                promo.Init();
            _undo = Promotions.Follow(UpdatePromos);
            _triggers =
            [
                new SessionStart(), new ScreenClosedTrigger(), new InventoryChangedTrigger(), new DistrictOpenTrigger(), new DefaultDoghouseStartedTrigger(),
                new SeasonPassStart(), new SeasonPassStageUnlockedTrigger(), new SeasonPassGoldenPassPurchasedTrigger(),
            ];
            AutoShow = new();
        }

        public void Clear()
        {
            _undo?.Invoke();
            _undo = null;
            AutoShow?.Dispose();
            AutoShow = null;
            foreach (var trigger in _triggers)
                trigger.Dispose();
            _triggers = [];
            foreach (var promo in _promoByData.Values)
                promo.Dispose();
            _promoByData.Clear();
            PickedIcons.Clear();
        }

        public Task CheckTriggers(PromoTriggers trigger, int? delta)
        {
            List<Task>? starts = null;
            foreach (var (data, promo) in _promoByData)
                if (data.EnabledTriggers
                    && data.triggers.TryCheck(trigger, delta, out var target)
                    && promo.CheckRequirementsAndStartPromo(target!.Value) is { } start)
                    (starts ??= []).Add(start);
            return starts == null ? Task.CompletedTask : Task.WhenAll(starts);
        }

        void UpdatePromos()
        {
            foreach (var promo in Behaviours)
                if (!promo.InvalidatePromo())
                    _promoByData.Remove(promo.Data);
            foreach (var promo in UpdateProgress())
                promo.Init();
        }

        /// <summary>Gives each behaviour the promotion's progress from the profile. Creates behaviours for promotions that have none.</summary>
        /// <returns>The behaviours that were created.</returns>
        List<PromoBehaviour> UpdateProgress()
        {
            var created = new List<PromoBehaviour>();
            foreach (var (data, progress) in Promotions.InstanceReadonly.progress.ToArray())
            {
                if (!_promoByData.TryGetValue(data, out var promo))
                {
                    if (Add(data) is not { } added)
                        continue;
                    created.Add(promo = added);
                }
                promo.UpdateProgress(progress);
            }
            return created;
        }

        PromoBehaviour? Add(PromoData data)
        {
            var promo = CreatePromo(data);
            if (promo != null)
                _promoByData.Add(data, promo);
            return promo;
        }
    }
}
