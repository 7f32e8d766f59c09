using Corvane.Modules;

namespace Corvane;

/// <summary>The player's currencies, experience and items and the size of the town at the time of an event, as reported to analytics.</summary>
[SharedSerializable]
public sealed class AnalyticsPlayerDetails
{
    public readonly int cash_balance = Inventory.InstanceReadonly.cash;
    public readonly int money_balance = Inventory.InstanceReadonly.money;
    public readonly int experience_balance = Inventory.InstanceReadonly.experience;

    public readonly List<BarnItem> items_balance =
        [.. Inventory.InstanceReadonly.AllItems().Select(stack => new BarnItem(stack.itemId.ToKeyString(), stack.amount))];

    public readonly int population = PlayerCity.InstanceReadonly.population;
    public readonly int prosperity = PlayerCity.InstanceReadonly.prosperity;

    public static string ToJsonString() => Serialization.SerializeToString(new AnalyticsPlayerDetails());

    [SharedSerializable]
    public sealed class BarnItem(string itemId, int amount)
    {
        public readonly string item_id = itemId;
        public readonly int amount = amount;
    }
}
