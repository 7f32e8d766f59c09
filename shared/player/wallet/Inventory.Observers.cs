namespace Corvane.Modules;

// The values of the wallet that screens watch.
public sealed partial class Inventory
{
    public sealed class LevelObserver : Filter<LevelObserver>
    {
        public override int GetValue() => module.level;
    }

    public sealed class ExperienceObserver : Filter<ExperienceObserver>
    {
        public override int GetValue() => module.experience;
    }

    public sealed class CashObserver : Filter<CashObserver>
    {
        public override int GetValue() => module.cash;
    }

    public sealed class MoneyObserver : Filter<MoneyObserver>
    {
        public override int GetValue() => module.money;
    }

    /// <summary>Also notices a change of the clock, from which a screen counts down to the next unit.</summary>
    public sealed class BlastEnergyObserver : Filter<BlastEnergyObserver>
    {
        public override int GetValue() => module.currency[CurrencyType.BlastEnergy].GetHashCode();
    }

    /// <inheritdoc cref="BlastEnergyObserver"/>
    public sealed class ExpeditionEnergyObserver : Filter<ExpeditionEnergyObserver>
    {
        public override int GetValue() => module.currency[CurrencyType.ExpeditionEnergy].GetHashCode();
    }

    /// <summary>The lives of all events, with the clocks by which they grow.</summary>
    public sealed class EventCostItemsObserver : Filter<EventCostItemsObserver>
    {
        public override int GetValue()
        {
            int value = 0;
            foreach (var (item, amount) in module.eventCostItems)
                value = unchecked(value * 31 + (int)item.itemId + amount.GetHashCode());
            return value;
        }
    }

    public sealed class BlastTicketObserver : Filter<BlastTicketObserver>
    {
        public override int GetValue() => module.items[BlastData.EnergyTicketId];
    }
}
