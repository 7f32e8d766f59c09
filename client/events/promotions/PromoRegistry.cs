namespace Corvane.Events;

/// <summary>Contains the behaviours of all promotions, and creates and removes them when promotions in the player's profile change.</summary>
sealed class PromoRegistry
{
    readonly Dictionary<PromoData, PromoBehaviour> _promoByData = new(GameItemComparer.Default);

    /// <summary>Ends the subscriptions that <see cref="Open"/> has started.</summary>
    Action? _undo;

    /// <summary>Decides which offers open automatically. Null before the login.</summary>
    public PromoForceShowController? AutoShowController { get; private set; }

    /// <summary>The icons that <see cref="PromoSystem.SetPickedEventIcon"/> has added to the main screen.</summary>
    public List<IPromoIconMediator> PickedIcons { get; } = [];

    /// <summary>The behaviours of all promotions, as a copy of the list, because promotions may start or end while the caller loops through it.</summary>
    public IEnumerable<PromoBehaviour> Behaviours => _promoByData.Values.ToArray();

    /// <summary>Creates the behaviours of all promotions that are running or can start, and follows changes from then on.</summary>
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
        StartTriggers();
        AutoShowController = new();
        _undo += AutoShowController.Dispose;
    }

    /// <summary>Ends all behaviours. Called when the game restarts.</summary>
    public void Clear()
    {
        Utils.Take(ref _undo)?.Invoke();
        AutoShowController = null;
        foreach (var promo in Behaviours)
            promo.Dispose();
        _promoByData.Clear();
        PickedIcons.Clear();
    }

    /// <inheritdoc cref="PromoSystem.CheckTriggers"/>
    public Task CheckTriggers(PromoTriggers trigger, int? delta)
    {
        List<Task> starts = [];
        foreach (var promo in Behaviours)
            if (promo.Data.EnabledTriggers && promo.Data.triggers.TryCheck(trigger, delta, out var match))
                starts.Add(promo.CheckRequirementsAndStartPromo(match!.Value));
        return Task.WhenAll(starts);
    }

    /// <summary>Starts to watch for actions of the player that can start promotions. Each trigger subscribes to its action when it is created.</summary>
    void StartTriggers()
    {
        IPromoTrigger[] triggers =
        [
            new SessionStart(), new ScreenClosedTrigger(), new InventoryChangedTrigger(), new DistrictOpenTrigger(), new DefaultDoghouseStartedTrigger(),
            new SeasonPassStart(), new SeasonPassStageUnlockedTrigger(), new SeasonPassGoldenPassPurchasedTrigger(),
        ];
        foreach (var trigger in triggers)
            _undo += trigger.Dispose;
    }

    /// <summary>Called when promotions in the profile have changed.</summary>
    void UpdatePromos()
    {
        foreach (var promo in Behaviours)
        {
            // False if the promotion has ended for good. Its behaviour has then disposed itself.
            bool isValid = promo.InvalidatePromo();
            if (!isValid)
                _promoByData.Remove(promo.Data);
        }
        foreach (var promo in UpdateProgress())
            promo.Init();
    }

    /// <summary>Gives each behaviour the promotion's progress from the profile. Creates behaviours for promotions that have none.</summary>
    /// <returns>The behaviours that were created.</returns>
    List<PromoBehaviour> UpdateProgress()
    {
        List<PromoBehaviour> created = [];
        foreach (var (data, progress) in Promotions.InstanceReadonly.progress.ToArray())
        {
            if (!_promoByData.ContainsKey(data) && Add(data) is { } promo)
                created.Add(promo);
            _promoByData.GetValueOrDefault(data)?.UpdateProgress(progress);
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

    /// <summary>Creates a promotion's behaviour. Returns null for an event whose feature isn't in this build, because it would have no icon.</summary>
    static PromoBehaviour? CreatePromo(PromoData data) => PromoKind.Find(data)?.CreateBehaviour(data) ?? (data is EventData ? null : new(data));
}
