using Corvane.Gui;
using Corvane.Modules;

namespace Corvane.Events;

/// <summary>Follows what is on only for a while: each event or offer that runs or may begin has a behaviour here.</summary>
public static class PromoSystem
{
    static readonly PerRun<Board> Run = new(() => new(), board => board.Clear());

    /// <summary>Events that run, or have still something to give, from the oldest on.</summary>
    public static IEnumerable<PromoBehaviour> GameEvents => Run.Value.Behaviours
        .Where(promo => promo.Data is EventData && (promo.IsActivePromo || promo.CanShowAfterFinish))
        .OrderBy(promo => promo.Progress?.started ?? Timestamp.Null);

    /// <inheritdoc cref="GameEvents"/>
    public static IEnumerable<CoreEventPromoBehaviour> CoreEvents => GameEvents.OfType<CoreEventPromoBehaviour>();

    /// <summary>What is on now, for the main screen. Events that are over, but can still be looked at, come first.</summary>
    public static IEnumerable<IPromoIconMediator> ActiveEventsIconList =>
        Run.Value.PickedIcons.Concat(GameEvents.Where(promo => promo.HasProgressData).Select(promo => promo.GetPromoIconMediator()).OfType<IPromoIconMediator>());

    /// <summary>After each login: begins anew.</summary>
    public static void Init() => Run.Value.Open();

    /// <summary>Keeps an icon on the main screen until the next login.</summary>
    public static void SetPickedEventIcon(IPromoIconMediator icon)
    {
        Run.Value.PickedIcons.RemoveAll(picked => picked.Config == icon.Config);
        Run.Value.PickedIcons.Add(icon);
        EventManager.Instance.Dispatch(new EventIconView.EventViewUpdate());
    }

    /// <summary>Offers that the bank shows beside its packages.</summary>
    public static IEnumerable<BankOfferPromoProgress> GetActiveBankPromos(BankType bank) => Promotions.InstanceReadonly.progress.Values
        .OfType<BankOfferPromoProgress>().Where(offer => offer.Data.bankType == bank && offer.Data.ShowOfferInBank && !offer.Hidden);

    /// <returns>Ends with the screens that close an event; null when none is over.</returns>
    public static Task? TryFinishEvent()
    {
        foreach (var promo in GameEvents)
            if (promo.CheckPromoFinish() is { } finish)
                return finish;
        return null;
    }

    /// <summary>Shows an offer, if one may be shown without being asked for. None of them has a screen of its own yet.</summary>
    /// <returns>Null if none may.</returns>
    public static Task<UIScreen>? TryShowScreen() => null;

    /// <returns>Ends when the player has bought it, or doesn't want to.</returns>
    public static async Task WaitForPurchase(Task<UIScreen> screen) => await await screen;

    /// <summary>None for what the player couldn't see: it mustn't run unseen.</summary>
    static PromoBehaviour? CreatePromo(PromoData data) => data switch
    {
        CoreEventPromoData week => new CoreEventPromoBehaviour(week),
        EventData game => MinigameEvents.Find(game)?.CreateBehaviour(game),
        BankOfferPromoData { ShowOfferInBank: true } => new PromoBehaviour(data),
        _ => null,
    };

    /// <summary>The behaviours of one login.</summary>
    sealed class Board
    {
        readonly Dictionary<PromoData, PromoBehaviour> _promoByData = new(GameItemComparer.Default);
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
        }

        public void Clear()
        {
            _undo?.Invoke();
            _undo = null;
            foreach (var promo in _promoByData.Values)
                promo.Dispose();
            _promoByData.Clear();
            PickedIcons.Clear();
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
