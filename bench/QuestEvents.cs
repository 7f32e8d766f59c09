using BenchmarkDotNet.Attributes;
using Corvane.Modules;

namespace Corvane.Bench;

/// <summary>
/// What quests cost whatever the player does: 30 of them run, and each event may count for any. One event takes less than
/// 20 µs, and all that a sweep over 30 fields raises less than 1 ms.
/// </summary>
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

    /// <summary>Each field tells of what was collected, what the player got, and what analytics want to know.</summary>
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
