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

    /// <summary>Creates the behaviours of all promotions that are running or can start, and lets them begin.</summary>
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
        IPromoTrigger[] triggers =
        [
            new SessionStart(), new ScreenClosedTrigger(), new InventoryChangedTrigger(), new DistrictOpenTrigger(), new DefaultDoghouseStartedTrigger(),
            new SeasonPassStart(), new SeasonPassStageUnlockedTrigger(), new SeasonPassGoldenPassPurchasedTrigger(),
        ];
        foreach (var trigger in triggers)
            _undo += trigger.Dispose;
        AutoShowController = new();
        _undo += AutoShowController.Dispose;
    }

    public void Clear()
    {
        Utils.Take(ref _undo)?.Invoke();
        AutoShowController = null;
        foreach (var promo in _promoByData.Values)
            promo.Dispose();
        _promoByData.Clear();
        PickedIcons.Clear();
    }

    /// <inheritdoc cref="PromoSystem.CheckTriggers"/>
    public Task CheckTriggers(PromoTriggers trigger, int? delta)
    {
        List<Task> starts = [];
        foreach (var (data, promo) in _promoByData)
            if (data.EnabledTriggers
                && data.triggers.TryCheck(trigger, delta, out var target)
                && promo.CheckRequirementsAndStartPromo(target!.Value) is { } start)
                starts.Add(start);
        return Task.WhenAll(starts);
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
        List<PromoBehaviour> created = [];
        foreach (var (data, progress) in Promotions.InstanceReadonly.progress.ToArray())
        {
            var known = _promoByData.GetValueOrDefault(data);
            var promo = known ?? Add(data);
            if (known == null && promo != null)
                created.Add(promo);
            promo?.UpdateProgress(progress);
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
