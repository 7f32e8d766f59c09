namespace Corvane.Modules;

// Observers through which screens watch single values of the wallet. GetValue is called after each change of the wallet, and the listeners only if its
// result has changed. Some results are hash codes. In the rare case that one stays the same for new values, screens are updated at the next change.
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

    /// <summary>Observes the energy for the sorting yard, including the time at which the next unit is added.</summary>
    public sealed class BlastEnergyObserver : Filter<BlastEnergyObserver>
    {
        public override int GetValue() => module.currency[CurrencyType.BlastEnergy].GetHashCode();
    }

    /// <summary>Observes the energy for expeditions, including the time at which the next unit is added.</summary>
    public sealed class ExpeditionEnergyObserver : Filter<ExpeditionEnergyObserver>
    {
        public override int GetValue() => module.currency[CurrencyType.ExpeditionEnergy].GetHashCode();
    }

    /// <summary>Observes the lives for all events, including the times at which new lives are added.</summary>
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

    /// <summary>Observes the tickets with which the player can pay for the sorting yard instead of energy.</summary>
    public sealed class BlastTicketObserver : Filter<BlastTicketObserver>
    {
        public override int GetValue() => module.items[BlastData.EnergyTicketId];
    }

    /// <summary>Observes the points and the golden pass of the running season, which are items in the wallet.</summary>
    /// <remarks>Doesn't notice the start or the end of a season. For that, screens also observe the <see cref="SeasonPass"/> module.</remarks>
    public sealed class SeasonItemsObserver : Filter<SeasonItemsObserver>
    {
        public override int GetValue()
        {
            if (SeasonPass.InstanceReadonly?.progress is not { } season)
                return 0;
            int goldenPass = season.HasGoldenPass ? 1 : 0;
            return 2 * season.CurrentStagePoints + goldenPass;
        }
    }
}
