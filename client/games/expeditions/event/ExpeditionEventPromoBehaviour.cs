using Corvane.Events;
using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Gui.Games;
using Corvane.Shell;

namespace Corvane.Games;

/// <summary>The client side of an event that is played on an expedition.</summary>
public sealed class ExpeditionEventPromoBehaviour(ExpeditionEventData data)
    : ScheduledEventPromoBehavior<ExpeditionEventData, ExpeditionEventPromoProgress>(data), IEventWithAccumulatableItemBehaviour, IEventWithEnergyBehaviour
{
    public ExpeditionData ExpeditionData => Data.expedition!; // Validation of the content ensures that there is one.

    /// <summary>The event's expedition, or null while it isn't running.</summary>
    public ActiveExpedition? ActiveExpedition => ExpeditionSystem.GetActiveExpedition(ExpeditionData);

    /// <summary>Whether the player has completed all quests of the expedition.</summary>
    public bool IsDone => ExpeditionData.elements.OfType<ENodeQuest>().All(quest => Expeditions.InstanceReadonly.IsNodeCompleted(quest));

    public EventStageAwardData AwardData => Data.awardData;
    public override TutorialId IntroTutorialId => TutorialId.ExpeditionIntro;
    public override bool NeedFinalize => Progress is { NeedFinalize: true };

    /// <summary>The energy that the player spends on the expedition. It refills over time.</summary>
    public CurrencyAmount Energy => Inventory.InstanceReadonly.currency[CurrencyType.ExpeditionEnergy];

    // Free energy, which the player can collect at regular intervals.
    public bool CanCollectFreeCurrency => Progress is { CanCollectCurrency: true };
    public int AccumulationCount => Data.energyBonusCount;
    public Duration AccumulationDuration => Data.energyBonusAccumulation;
    public Timestamp AccumulationTime => Progress?.AccumulationTime ?? Timestamp.Null;

    /// <summary>Whether the event's icon gets a mark, because the player can collect an award, or has energy and unfinished quests.</summary>
    public override bool NeedShowIconNotify => Progress is { HasAvailableStageAwards: true } || !IsDone && Inventory.InstanceReadonly.expeditionEnergy > 0;
    public override Timestamp UpdateIconTime => Energy.Updated + Energy.GetAccumulationDuration();

    public override void ShowTipsScreen() => ScreenController.Screen<ExpeditionTipScreen>().Show().Forget();

    /// <summary>Opens the event's main screen. If a quest on the current map is ready to start or to be completed, the quest is shown first.</summary>
    /// <param name="data">The result of <see cref="CreateScreenData"/>. With other data, the main screen stays closed, and the result is null.</param>
    public override async Task<UIScreen?> ShowMainScreen(PromoView.Data? data)
    {
        using var quiet = AutoScreenSystem.Lock();
        if (ExpeditionSystem.CanShowAnyQuestAutoScreen(out var quest))
            await quest.ShowAutoScreen();
        return data is ExpeditionEventMainScreen.Data page ? await ScreenController.Screen<ExpeditionEventMainScreen>().Show(page) : null;
    }

    public override PromoView.Data CreateScreenData(bool autoShow) => new ExpeditionEventMainScreen.Data { autoshow = autoShow, promo = this };

    protected override Task StartIntroTutorial() => ExpeditionTutorial.TryStartIntro();

    /// <summary>Starts the expedition when the event begins, unless it is already running or the event is over by now.</summary>
    protected override async Task OnAnnounceTimer()
    {
        if (Progress is { CanStartExpedition: true } && Expeditions.InstanceReadonly.GetExpeditionState(ExpeditionData) != ExpeditionState.Active)
            await new Expeditions.StartExpedition { id = ExpeditionData, eventData = Data };
        await base.OnAnnounceTimer();
    }

    protected override async Task<UIScreen?> FinalizeEventInternal()
    {
        // Stops the expedition on the client, so that the player can't go on working there during the requests below.
        ExpeditionSystem.ForceUpdateProgress(ExpeditionData);
        // These details for analytics contain the player's stage, which the requests can change.
        string guid = Progress?.AnalyticsGuidJson ?? "";
        // After ExpeditionFinalize, finished products can't be collected any more.
        var products = await TakeProducts();
        var response = await new Promotions.ExpeditionFinalize { data = Data };
        return await ScreenController.Screen<ExpeditionEndScreen>().Show(new ExpeditionEndScreen.Data(this, [.. products, .. response.rewards ?? []], guid));
    }

    /// <summary>Collects the finished products of all workshops.</summary>
    async Task<List<ItemStack>> TakeProducts()
    {
        var products = new List<ItemStack>();
        if (!Expeditions.InstanceReadonly.TryGetExpeditionProgress(ExpeditionData, out var run))
            return products;
        // The requests change the list of active nodes, so the workshops are selected first.
        ENodeNeedResourcesProgress[] finished =
            [.. run.ActiveNodes.OfType<ENodeNeedResourcesProgress>().Where(work => work is { finishTime: { IsNull: false, Passed: true } })];
        foreach (var work in finished)
        {
            var response = await Expeditions.CompleteNeedResourcesNode.Collect(work.Data);
            products.AddRange(response.rewards ?? []);
        }
        return products;
    }
}
