using BenchmarkDotNet.Attributes;
using Corvane.Modules;
using Corvane.Tests;

namespace Corvane.Bench;

/// <summary>Measures how long 50 running promotions, including a town week, take to react to events.</summary>
/// <remarks>The limit is 50 µs for one event, and 2 ms for all events from harvesting 30 fields at once.</remarks>
[MemoryDiagnoser]
public class PromotionEvents
{
    static readonly PromoData[] More = [.. Enumerable.Range(0, 50).Select(index => new CurrencyOfferPromoData
    {
        itemId = (ItemId)(0x7E58_0000 + index),
        enabled = { settingsEnabled = true },
        duration = Duration.Days(1),
    })];

    CoreEventBehaviour.FieldHarvest.Event _harvest = null!;
    ItemStack _crop;
    AnalyticsEvent _analytics = null!;

    [GlobalSetup]
    public async Task Load()
    {
        var player = await GrownProfile.NewPlayer();
        await SharedLogicCore.Instance!.LoadConfigs([.. TestContent.Read(), .. More], "bench", initGlobalData: true);
        GrownProfile.Play(player);
        Inventory.Instance.level = 40;
        foreach (var promo in GameData.All<PromoData>().Where(promo => !promo.ProgressType.IsAbstract).Take(50))
            Promotions.Instance.progress[promo] = PromoProgress.Create(promo);
        Console.WriteLine($"{Promotions.Instance.progress.Count} promotions");

        var wheat = GlobalConfigs.Instance.items.wheat;
        _harvest = new(ItemsMap.Instance.GetRecipe(wheat.itemId)!, 1);
        _crop = ItemStack.Item(wheat, 1);
        _analytics = AnalyticsEvent.Transaction(_crop, TransactionSource.RecipeComplete, 5, TransactionType.Income);
    }

    /// <summary>Sends an event that no promotion observes.</summary>
    [Benchmark]
    public void Unobserved() => Send(_analytics);

    /// <summary>Sends an event that gives points in the town week.</summary>
    [Benchmark]
    public void Harvested() => Send(_harvest);

    /// <summary>Sends the event of a finished payment. Each offer checks whether the player has bought it.</summary>
    [Benchmark]
    public void Paid() => Send(new PaymentCompleteEvent(TestOffers.Crates.packages[0]));

    /// <summary>Sends 30 events each for the harvest, the wallet and analytics. Harvesting 30 fields at once sends fewer: equal crops share them.</summary>
    [Benchmark]
    public void Sweep()
    {
        for (int i = 0; i < 30; i++)
        {
            Send(_harvest);
            Send(new Inventory.Transaction(_crop, TransactionSource.RecipeComplete));
            Send(_analytics);
        }
    }

    static void Send<T>(T data) where T : IServerEvent => ((IAllEventsObserver)Promotions.InstanceReadonly).Event(data, out _);
}
