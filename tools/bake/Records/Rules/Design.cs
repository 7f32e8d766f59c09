namespace Corvane.Bake.Records.Rules;

/// <summary>All records of the game, for rules that compare several of them. Collects the errors that the rules find.</summary>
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

    public List<PackError> Errors { get; } = [];

    public GoodsLevels Goods { get; }
    public TownGrowth Growth { get; }
    public GlobalConfigs Settings => One<GlobalConfigs>();
    public IReadOnlyList<Locale> Locales => _set.Locales;

    /// <summary>Returns all records of a class, including those of derived classes.</summary>
    public IEnumerable<T> All<T>() where T : GameItem => _records.Values.OfType<T>();

    public T One<T>() where T : GameItem => All<T>().Single();

    /// <summary>Returns the record of the stack's item, or null if the stack is a currency.</summary>
    public GameItem? Find(ItemStack stack) => _records.GetValueOrDefault(stack.itemId);

    public string Name(ItemId id) => _records[id].name;

    /// <summary>Adds an error if a text is missing. The message says which line to add.</summary>
    /// <param name="record">The record that the text belongs to.</param>
    /// <param name="what">What the text is for, such as "name".</param>
    public void ExpectText(Lkey text, GameItem record, string what) =>
        Expect(!text.EmptyKey, record, $"there is no {what}: {_set.HowToAdd(record, text)}");

    /// <summary>Adds an error if a condition isn't met.</summary>
    /// <param name="holds">Whether the condition is met.</param>
    /// <param name="record">The record that developers should correct.</param>
    /// <param name="otherwise">The error message.</param>
    public void Expect(bool holds, GameItem record, string otherwise)
    {
        if (!holds)
            Errors.Add(_set.ErrorIn(record, $"{record.name}: {otherwise}"));
    }

    /// <summary>Checks all rules and returns the errors.</summary>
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
        return design.Errors;
    }
}
