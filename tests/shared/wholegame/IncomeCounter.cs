namespace Corvane.Tests;

/// <summary>Adds up the player's income by source, from the analytics events. Items count with their value in coins.</summary>
sealed class IncomeCounter : IStatisticEventReceiver
{
    /// <summary>The value of a diamond, in coins.</summary>
    const int Cash = 40;

    /// <summary>The estimated value of items that can't be sold, in coins.</summary>
    static readonly Dictionary<string, int> Unsold = new()
    {
        ["goldenFeed"] = 60,
        ["cargoTicket"] = 60,
        ["puzzleTicket"] = 40,
        ["silverCompass"] = 60,
        ["goldCompass"] = 200,
    };

    readonly Dictionary<TransactionSource, double> _income = [];
    readonly Dictionary<TransactionSource, int> _entries = [];

    /// <summary>The player's level, on which the value of chests depends.</summary>
    public int Level { get; set; }

    public double Income(params ReadOnlySpan<TransactionSource> sources)
    {
        double sum = 0;
        foreach (var source in sources)
            sum += _income.GetValueOrDefault(source);
        return sum;
    }

    /// <summary>Returns how many times the player has received something from a source.</summary>
    public int Entries(TransactionSource source) => _entries.GetValueOrDefault(source);

    public void AddEvent(IStatisticEvent statisticEvent)
    {
        var data = ((AnalyticsEvent)statisticEvent).GetDataElements();
        if (!Equals(data["event_action"], nameof(AnalyticsEvent.ActionType.Income)))
            return;
        var source = Enum.Parse<TransactionSource>((string)data["source"]);
        _income[source] = _income.GetValueOrDefault(source) + (int)data["amount"] * Worth(data);
        _entries[source] = _entries.GetValueOrDefault(source) + 1;
    }

    public void Clear()
    {
    }

    public void Flush()
    {
    }

    public void Dispose()
    {
    }

    double Worth(IReadOnlyDictionary<string, object> data) => data.TryGetValue("item_id", out object? id)
        ? Worth(GameData.As<GameItem>(((string)id).ToItemId())!)
        : data["resource_type"] switch
        {
            nameof(ResourceType.Money) => 1,
            nameof(ResourceType.Cash) => Cash,
            _ => 0,
        };

    double Worth(GameItem item) => item switch
    {
        ItemData good => good.moneyCount,
        FarmChest chest => chest.iterations * Average([.. chest.GetItems(Level)]) + chest.fixedRewards.Sum(stack => stack.amount),
        CargoportChest chest => Average(chest.block.items),
        _ => Unsold.GetValueOrDefault(item.name),
    };

    static double Average(DropTableItem[] rows) =>
        rows.Sum(row => (double)row.weight * row.item.amount * row.item.item!.moneyCount) / rows.Sum(row => row.weight);
}
