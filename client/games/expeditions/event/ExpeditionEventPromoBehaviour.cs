using Corvane.Events;
using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Gui.Games;
using Corvane.Shell;

namespace Corvane.Games;

/// <summary>Runs an event that is played on an expedition: starts the expedition, opens the event's screens, and collects the last rewards.</summary>
public sealed class ExpeditionEventPromoBehaviour(ExpeditionEventData data)
    : ScheduledEventPromoBehavior<ExpeditionEventData, ExpeditionEventPromoProgress>(data), IEventWithAccumulatableItemBehaviour, IEventWithEnergyBehaviour
{
    public ExpeditionData ExpeditionData => Data.expedition!; // Validation of the content ensures that there is one.

    /// <summary>The event's expedition, or null while it isn't running.</summary>
    public ActiveExpedition? ActiveExpedition => ExpeditionSystem.GetActiveExpedition(ExpeditionData);

    /// <summary>Whether the player has completed all quests of the expedition. Only valid while the expedition is running.</summary>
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
    public override bool NeedShowIconNotify => Progress is { HasAvailableStageAwards: true } || (!IsDone && Energy.Count > 0);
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
        string analyticsDetails = Progress?.AnalyticsGuidJson ?? "";
        // Finished products must be collected first, because ExpeditionFinalize deletes the expedition's progress.
        var rewards = await TakeProducts();
        var response = await new Promotions.ExpeditionFinalize { data = Data };
        rewards.AddRange(response.rewards ?? []);
        return await ScreenController.Screen<ExpeditionEndScreen>().Show(new ExpeditionEndScreen.Data(this, rewards, analyticsDetails));
    }

    /// <summary>Collects all that is finished in workshops and at construction sites.</summary>
    async Task<List<ItemStack>> TakeProducts()
    {
        var products = new List<ItemStack>();
        var nodes = Expeditions.InstanceReadonly.progress[ExpeditionData]?.ActiveNodes.OfType<ENodeNeedResourcesProgress>() ?? [];
        // The loop uses a copy, because the requests change the list of active nodes.
        foreach (var finished in nodes.Where(node => node.FinishedSteps > 0).ToArray())
        {
            var response = await Expeditions.CompleteNeedResourcesNode.Collect(finished.Data);
            products.AddRange(response.rewards ?? []);
        }
        return products;
    }
}
