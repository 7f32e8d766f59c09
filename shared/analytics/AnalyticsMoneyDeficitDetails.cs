namespace Corvane;

/// <summary>Compares the player's coins with the prices of the next purchases, before and after a level-up. For analytics.</summary>
/// <remarks>The entry "deficit" is what would be left after all purchases. It is negative if the player has too few coins.</remarks>
[SharedSerializable]
public sealed class AnalyticsMoneyDeficitDetails(
    Dictionary<DeficitSourceType, ItemStackCollection> deficitsBefore,
    Dictionary<DeficitSourceType, ItemStackCollection> deficitsAfter,
    int moneyBefore,
    int moneyAfter)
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
