using Corvane.Gui;
using Corvane.Modules;
using Corvane.Services;
using Corvane.Shell;

namespace Corvane.Events;

/// <summary>Follows what is on only for a while: each event or offer that runs or may begin has a behaviour here.</summary>
public static class PromoSystem
{
    static readonly PerRun<Board> Run = new(() => new(), board => board.Clear());

    /// <summary>Events that run, or have still something to give, from the oldest on.</summary>
    public static IEnumerable<PromoBehaviour> GameEvents => AllEvents.Where(promo => promo.IsActivePromo || promo.CanShowAfterFinish);

    /// <summary>Events that run, wherever the player is. Those that developers keep hidden aren't among them.</summary>
    public static IEnumerable<PromoBehaviour> ActiveGameEvents =>
        GetActivePromos(PromoLocationType.Home | PromoLocationType.Expedition).Where(promo => promo.Data is EventData { DryRun: false });

    /// <inheritdoc cref="GameEvents"/>
    public static IEnumerable<CoreEventPromoBehaviour> CoreEvents => GameEvents.OfType<CoreEventPromoBehaviour>();

    /// <summary>The running event that has a shop; none while there is no such event.</summary>
    public static IEventWithShopBehavior? EventShop => ActiveGameEvents.OfType<IEventWithShopBehavior>().FirstOrDefault();

    /// <summary>What is on now, for the main screen. Events that are over, but can still be looked at, come first.</summary>
    public static IEnumerable<IPromoIconMediator> ActiveEventsIconList =>
        Run.Value.PickedIcons.Concat(GameEvents.Where(promo => promo.HasProgressData).Select(promo => promo.GetPromoIconMediator()).OfType<IPromoIconMediator>());

    /// <summary>Also those that are over, and those that are still to come.</summary>
    public static IEnumerable<PromoBehaviour> AllEvents => Run.Value.Behaviours.Where(promo => promo.Data is EventData).OrderBy(promo => promo.Progress?.started ?? Timestamp.Null);

    /// <summary>After each login: begins anew.</summary>
    public static void Init() => Run.Value.Open();

    /// <summary>Keeps an icon on the main screen until the next login.</summary>
    public static void SetPickedEventIcon(IPromoIconMediator icon)
    {
        Run.Value.PickedIcons.RemoveAll(picked => picked.Config == icon.Config);
        Run.Value.PickedIcons.Add(icon);
        EventManager.Instance.Dispatch(new EventIconView.EventViewUpdate());
    }

    /// <summary>All that is on in such a scene, from the oldest on.</summary>
    public static IEnumerable<PromoBehaviour> GetActivePromos(PromoLocationType location) =>
        Run.Value.Behaviours.Where(promo => (promo.Data.location & location) != 0 && promo.IsActivePromo).OrderBy(promo => promo.Progress!.started);

    /// <summary>Offers that have a page of their own. Those that end first come first.</summary>
    public static IEnumerable<PromoBehaviour> GetActivePromosForMainScreen(PromoLocationType location) =>
        GetPages(location).Where(promo => promo.IsVisible);

    /// <summary>Offers that have nothing to sell for the moment, but will soon.</summary>
    public static IEnumerable<PromoBehaviour> GetCooldownedPromos(PromoLocationType location) => GetPages(location).Where(promo => promo.Progress is { IsCooldown: true });

    /// <summary>Offers that may open by themselves.</summary>
    public static IEnumerable<PromoBehaviour> GetActivePromosForForceShow(PromoLocationType location) => GetActivePromosForMainScreen(location).Where(promo => promo.CanForceShow);

    /// <summary>Offers that the bank shows beside its packages.</summary>
    public static IEnumerable<BankOfferPromoBehaviour> GetActiveBankPromos(BankType bank) => GetActivePromos(PromoLocationType.Home)
        .OfType<BankOfferPromoBehaviour>().Where(offer => offer.Data.bankType == bank && offer.Data.ShowOfferInBank && offer.IsVisible);

    /// <summary>The player has done something that promotions may begin with.</summary>
    /// <param name="trigger">What it was.</param>
    /// <param name="delta">By how much, where that can be said.</param>
    /// <returns>Ends when all that begin with it run.</returns>
    public static Task CheckTriggers(PromoTriggers trigger, int? delta = null) => Run.Value.CheckTriggers(trigger, delta);

    /// <inheritdoc cref="PromoForceShowController.Describe"/>
    public static string? DescribeAutoShow() => Run.Value.DescribeAutoShow();

    /// <summary>The shop of the running event takes it.</summary>
    public static bool HasEventShopWithCurrency(SpecialItemData item) => EventShop?.ShopData.EnumerateCurrencies().Any(currency => item.Equals(currency.currencyData)) == true;

    /// <returns>Ends with the screens that close an event; null when none is over.</returns>
    public static Task? TryFinishEvent()
    {
        foreach (var promo in AllEvents)
            if (promo.CheckPromoFinish() is { } finish)
                return finish;
        return null;
    }

    /// <summary>Introduces the first event that the player doesn't know yet, if that may be done now.</summary>
    public static void TryStartIntroTutorial()
    {
        foreach (var promo in GameEvents.OfType<IEventPromoBehavior>())
            if (promo.TryStartIntroTutorial())
                return;
    }

    /// <summary>Shows an offer, if one may be shown without being asked for.</summary>
    /// <returns>Null if none may.</returns>
    public static Task<UIScreen?>? TryShowScreen() => Run.Value.TryShowScreen();

    /// <summary>Ends what is over and shows an offer, when something of that changes or the player pauses.</summary>
    /// <param name="idle">The player pauses: an event isn't ended then.</param>
    public static Task TryShowAny(bool idle) => AutoScreenSystem.TryShowOnly(async run =>
    {
        if (!idle && AutoScreenSystem.TryShow(TryFinishEvent) is { } finish)
            await finish;
        if (run.IsOver || TryShowScreen() is not { } offer)
            return false;
        await WaitForPurchase(offer);
        return true;
    });

    /// <returns>Ends when the player has bought it and seen what they got, or doesn't want to.</returns>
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
        GetActivePromos(location).Where(promo => promo.Data is { ShowOnMainScreen: true, DryRun: false }).OrderBy(promo => promo.TimeRange?.end ?? Timestamp.Maximum);

    /// <summary>None for an event that can't be played here: it mustn't run unseen.</summary>
    static PromoBehaviour? CreatePromo(PromoData data) => PromoKind.Find(data)?.CreateBehaviour(data) ?? (data is EventData ? null : new(data));

    /// <summary>The behaviours of one login.</summary>
    sealed class Board
    {
        readonly Dictionary<PromoData, PromoBehaviour> _promoByData = new(GameItemComparer.Default);
        IPromoTrigger[] _triggers = [];
        PromoForceShowController? _autoShow;
        Action? _undo;

        public List<IPromoIconMediator> PickedIcons { get; } = [];

        /// <summary>A promotion may begin or end while they are being walked, so each walk has a list of its own.</summary>
        public IEnumerable<PromoBehaviour> Behaviours => _promoByData.Values.ToArray();

        public void Open()
        {
            Clear();
            UpdateProgress();
            foreach (var data in GameData.All<PromoData>().Where(data => data.Enabled && Promotions.InstanceReadonly.GetState(data, checkRestartable: true) == PromoState.NotStarted))
                Add(data);
            foreach (var promo in Behaviours)
                promo.Init();
            _undo = Promotions.Follow(UpdatePromos);
            _triggers =
            [
                new SessionStart(), new ScreenClosedTrigger(), new InventoryChangedTrigger(), new DistrictOpenTrigger(), new DefaultDoghouseStartedTrigger(),
                new SeasonPassStart(), new SeasonPassStageUnlockedTrigger(), new SeasonPassGoldenPassPurchasedTrigger(),
            ];
            _autoShow = new();
        }

        public void Clear()
        {
            _undo?.Invoke();
            _undo = null;
            _autoShow?.Dispose();
            _autoShow = null;
            foreach (var trigger in _triggers)
                trigger.Dispose();
            _triggers = [];
            foreach (var promo in _promoByData.Values)
                promo.Dispose();
            _promoByData.Clear();
            PickedIcons.Clear();
        }

        public Task<UIScreen?>? TryShowScreen() => _autoShow?.TryShowScreen();

        public string? DescribeAutoShow() => _autoShow?.Describe();

        public Task CheckTriggers(PromoTriggers trigger, int? delta)
        {
            List<Task>? starts = null;
            foreach (var (data, promo) in _promoByData)
                if (data.EnabledTriggers && data.triggers.TryCheck(trigger, delta, out var target) && promo.CheckRequirementsAndStartPromo(target!.Value) is { } start)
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

        /// <returns>Those that are new.</returns>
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
