/*
 * Sets up the simulation of one player and supplies the chart functions that turn its state into
 * numbers. Create gives the actions of a run separate contexts around one shared object, so that
 * one action can see what another lacks. Some charts read the current state and ignore the
 * previous value, while the running totals add the last session's events to it. NewSession clears
 * those events first, so a total must be evaluated exactly once after each session.
 */
namespace Source.Bot;

/// <summary>Configures a simulation of the whole game, and calculates the values for its charts.</summary>
public sealed class CorvaneSimulationTest : SimulationTestConfig
{
    public override SimulationTest Create(SimulationTestProfile profile, Predicate<ISimulationTestRequestBase>? requestFilter = null)
    {
        // The seed comes from the generator that also determines breaks and session lengths, so an
        // extra draw here would shift all of those.
        var shared = new CorvaneRequestSharedContext(new(random.Next()));
        return new SimulationTest<CorvaneRequestContext>(this, _ => new(shared), profile, requestFilter);
    }

    /// <summary>
    /// Program.cs looks up "Level" by its name to choose the farm to save. Totals continue from
    /// prev: 12 completed orders and 3 new events give 15.
    /// </summary>
    public override IReadOnlyList<(string Name, Chart Chart)> GetCharts() =>
    [
        ("Level", (_, _) => Inventory.InstanceReadonly.level),
        ("Money", (_, _) => Inventory.InstanceReadonly.money),
        ("BlastEnergy", (_, _) => Inventory.InstanceReadonly.blastEnergy),
        ("StoryPoints", (_, _) => Inventory.InstanceReadonly.storyPoints),
        ("Storage", (_, _) => Inventory.InstanceReadonly.storage),
        ("Population", (_, _) => PlayerCity.InstanceReadonly.population),
        ("Prosperity", (_, _) => PlayerCity.InstanceReadonly.prosperity),
        ("District", (_, _) => PlayerCity.InstanceReadonly.lastDistrict),
        ("Efficiency", (_, _) => Share(Recipes.InstanceReadonly.buildings.Values, host => host.FinishTime.IsActive)),
        ("EfficiencyCargo", (_, _) => Share(Cargoport.InstanceReadonly.ships ?? [], ship => ship is { finishTime.IsActive: true })),
        ("ActionsPerSession", (test, _) => test.actionsPerSession),
        ("OrdersCompleted", (test, prev) => prev + CountTriggers(test, Quests.QuestTrigger.OrderCompleted)),
        ("CargoOrdersCompleted", (test, prev) => prev + CountTriggers(test, Quests.QuestTrigger.CargoportOrderCompleted)),
        ("FarmBuildings", (_, _) => (int)PlayerMap.InstanceReadonly.lastId),
        ("TotalMoney", (test, prev) => prev + GetMoney(test)),
        ("OrderBoardMoney", (test, prev) => prev + GetMoney(test, TransactionSource.OrderboardComplete)),
        ("SellMoney", (test, prev) => prev + GetMoney(test, TransactionSource.ItemSell)),
        ("LevelUpMoney", (test, prev) => prev + GetMoney(test, TransactionSource.LevelUp)),
    ];

    /// <summary>
    /// An empty collection gives 0 instead of NaN. The cast comes before the division to keep the
    /// fraction: 3 busy of 4 give 0.75.
    /// </summary>
    static float Share<T>(IReadOnlyCollection<T> all, Func<T, bool> isBusy) => all.Count == 0 ? 0 : (float)all.Count(isBusy) / all.Count;

    static int CountTriggers(SimulationTest test, Quests.QuestTrigger trigger) =>
        test.EventsOfType<Quests.QuestTriggerEvent>().Count(data => data.trigger == trigger);

    /// <summary>Returns how many coins the player earned in the last session: from one source, or from all if it is null.</summary>
    static int GetMoney(SimulationTest test, TransactionSource? source = null) => test.EventsOfType<Inventory.Transaction>()
        .Where(data => data.Stack.IsCurrency(CurrencyType.Money) && (source == null || data.Info.source == source))
        .Sum(data => data.Stack.amount);
}
