namespace Corvane.Bake.Records.Rules;

/// <summary>All records of the game, for rules that look at several at once, and what those find broken.</summary>
sealed class Design
{
    readonly PackSet _set;
    readonly Dictionary<ItemId, GameItem> _records;

    public Design(PackSet set)
    {
        _set = set;
        _records = set.Items.OfType<GameItem>().ToDictionary(record => record.itemId);
        Goods = new(this);
        Growth = new(this);
    }

    public List<PackError> Breaches { get; } = [];

    public GoodsLevels Goods { get; }
    public TownGrowth Growth { get; }
    public GlobalConfigs Settings => One<GlobalConfigs>();

    /// <summary>All records of a class and of those derived from it.</summary>
    public IEnumerable<T> All<T>() where T : GameItem => _records.Values.OfType<T>();

    public T One<T>() where T : GameItem => All<T>().Single();

    /// <summary>What the stack consists of; none for currencies.</summary>
    public GameItem? Find(ItemStack stack) => _records.GetValueOrDefault(stack.itemId);

    public string Name(ItemId id) => _records[id].name;

    /// <summary>Notes a text that is empty, and says which line to add.</summary>
    public void ExpectText(Lkey text, GameItem record, string what) =>
        Expect(!text.EmptyKey, record, $"there is no {what}: {_set.HowToAdd(record, text)}");

    /// <summary>Notes a breach with the place of the record that should be changed.</summary>
    public void Expect(bool holds, GameItem record, string otherwise)
    {
        if (!holds)
            Breaches.Add(_set.ErrorIn(record, $"{record.name}: {otherwise}"));
    }

    /// <summary>Checks every rule.</summary>
    public static IReadOnlyList<PackError> Check(PackSet set)
    {
        var design = new Design(set);
        GoodsRules.Check(design);
        MoneyRules.Check(design);
        ProgressRules.Check(design);
        FarmRules.Check(design);
        RoadRules.Check(design);
        TownRules.Check(design);
        LandRules.Check(design);
        OrderRules.Check(design);
        TradeRules.Check(design);
        StoryRules.Check(design);
        JourneyRules.Check(design);
        EventRules.Check(design);
        TextRules.Check(design);
        return design.Breaches;
    }
}
