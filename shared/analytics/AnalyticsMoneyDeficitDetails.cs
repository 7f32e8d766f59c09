namespace Corvane;

/// <summary>The prices of the player's next purchases in coins and the balance after them, before and after a level-up. For analytics.</summary>
[SharedSerializable]
public sealed class AnalyticsMoneyDeficitDetails(
    Dictionary<DeficitSourceType, ItemStackCollection> deficitsBefore, Dictionary<DeficitSourceType, ItemStackCollection> deficitsAfter, int moneyBefore, int moneyAfter)
{
    public readonly Dictionary<string, int> before_lvlup = GetDeficitData(deficitsBefore, moneyBefore);
    public readonly Dictionary<string, int> after_lvlup = GetDeficitData(deficitsAfter, moneyAfter);

    public string ToJsonString() => Serialization.SerializeToString(this);

    static Dictionary<string, int> GetDeficitData(Dictionary<DeficitSourceType, ItemStackCollection> deficits, int money)
    {
        var costs = deficits.ToDictionary(entry => entry.Key.ToString().ToLowerInvariant(), entry => entry.Value[ItemStackCurrency.Money]);
        costs["deficit"] = money - costs.Values.Sum();
        return costs;
    }
}
