using BenchmarkDotNet.Attributes;
using Corvane.Modules;

namespace Corvane.Bench;

/// <summary>Measures how long running quests take to react to events. The setup prints their number.</summary>
/// <remarks>The limit for 30 quests is 20 µs for one event, and 1 ms for all events from harvesting 30 fields at once.</remarks>
[MemoryDiagnoser]
public class QuestEvents
{
    CollectRecipesEvent _field;
    ItemStack _crop;
    AnalyticsEvent _analytics = null!;

    [GlobalSetup]
    public async Task Load()
    {
        GrownProfile.Play(await GrownProfile.NewPlayer());
        Inventory.Instance.level = 60;
        PlayerCity.Instance.lastDistrict = 3;
        foreach (var quest in QuestsData.Instance.Quests.Where(quest => quest.elements.Length > 0 && quest.GetRequirement() == null))
            if (Quests.Instance.progress.Count < 30)
                Quests.Instance.TryStartQuest(quest);
        var wheat = GlobalConfigs.Instance.items.wheat;
        _field = new([ItemsMap.Instance.GetRecipe(wheat.itemId)!]);
        _crop = ItemStack.Item(wheat, 1);
        _analytics = AnalyticsEvent.Transaction(_crop, TransactionSource.RecipeComplete, 5, TransactionType.Income);
        Console.WriteLine($"{Quests.Instance.progress.Count} quests");
    }

    [Benchmark]
    public void Collected() => Send(_field);

    [Benchmark]
    public void Ordered() => Send(new Quests.QuestTriggerEvent(Quests.QuestTrigger.OrderCompleted));

    /// <summary>Sends 30 events each for the harvest, the wallet and analytics. Harvesting 30 fields at once sends fewer: equal crops share them.</summary>
    [Benchmark]
    public void Sweep()
    {
        for (int i = 0; i < 30; i++)
        {
            Send(_field);
            Send(new Inventory.Transaction(_crop, TransactionSource.RecipeComplete));
            Send(_analytics);
        }
    }

    static void Send<T>(T data) where T : IServerEvent => ((IAllEventsObserver)Quests.InstanceReadonly).Event(data, out _);
}
