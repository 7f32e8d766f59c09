namespace Corvane;

// The records of the configuration.
public partial class SharedLogicCore
{
    /// <summary>All records except variants, by id. Each load replaces the whole dictionary, so other threads never see a partly filled one.</summary>
    OrderedDictionary<ItemId, GameItemBase> _guidMap = new();

    /// <summary>The hash of the configuration that was loaded last, or null before the first load.</summary>
    public string? ConfigHash { get; private set; }

    /// <summary>All records of the configuration except variants, in ascending order of their ids.</summary>
    public IReadOnlyCollection<GameItemBase> AllConfigs => _guidMap.Values;

    /// <summary>Returns the record with this id, or null if there is none. The id of a record that was replaced leads to its successor.</summary>
    public virtual GameItemBase? GetGameItem(int itemId) =>
        _guidMap.TryGetValue(((ItemId)itemId).ResolveAlias(), out var item) ? item : null;

    /// <summary>Replaces the configuration. If two records have the same id, the method throws and the old configuration stays.</summary>
    /// <param name="configs">All records. Null, variants and records without an id are left out.</param>
    /// <param name="configHash">The hash of the configuration, see <see cref="ConfigHash"/>.</param>
    /// <param name="initGlobalData">Whether to load the global data, too, which operators can change while the server runs.</param>
    public virtual async Task LoadConfigs(IEnumerable<GameItemBase?> configs, string configHash, bool initGlobalData)
    {
        Logger.Current.Log("Configs reloaded: " + configHash);
        var loaded = new OrderedDictionary<ItemId, GameItemBase>();
        foreach (var item in configs.OfType<GameItemBase>().OrderBy(item => (int)item.itemId))
            if (item.itemId != ItemId.None && !VariantExtender.IsVariant(item))
                Add(loaded, item);

        // Some classes keep static state, such as their only record. It must be cleared before the new records set it.
        foreach (var item in _guidMap.Values.OfType<IStaticConfig>())
            item.ClearInstance();
        ConfigHash = configHash;
        // The records must be available before they are initialized, because they look each other up.
        _guidMap = loaded;
        InitConfigs();
        if (initGlobalData)
            await InitGlobalData();
    }

    /// <summary>Loads the values that operators can change while the servers run. Can be called repeatedly, and before there is a configuration.</summary>
    protected virtual Task InitGlobalData() => Task.CompletedTask;

    static void Add(OrderedDictionary<ItemId, GameItemBase> items, GameItemBase item)
    {
        if (items.TryGetValue(item.itemId, out var other))
            throw new ArgumentException($"The records '{other}' and '{item}' have the same id");
        items.Add(item.itemId, item);
    }

    /// <summary>Initializes all records. If one fails, the error is logged and the others are still initialized.</summary>
    void InitConfigs()
    {
        foreach (var item in _guidMap.Values)
        {
            try
            {
                item.Init();
                foreach (var variant in item.variant?.variants ?? [])
                    variant?.Init();
            }
            catch (Exception exception)
            {
                Logger.Current.LogError("Config initialization failed: " + item.name);
                Logger.Current.LogException(exception);
            }
        }
    }
}
