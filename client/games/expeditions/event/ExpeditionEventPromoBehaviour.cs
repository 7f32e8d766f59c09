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
    public ExpeditionData? ExpeditionData => Data.expedition;

    /// <summary>The event's expedition, or null while it isn't running.</summary>
    public ActiveExpedition? ActiveExpedition => ExpeditionSystem.GetActiveExpedition(ExpeditionData);

    public EventStageAwardData AwardData => Data.awardData;

    public override TutorialId IntroTutorialId => TutorialId.ExpeditionIntro;

    /// <summary>Whether the event's icon gets a mark, because the player can collect an award, or has energy and unfinished quests.</summary>
    public override bool NeedShowIconNotify => Progress is { HasAvailableStageAwards: true } || !IsDone && Inventory.InstanceReadonly.expeditionEnergy > 0;

    public bool IsDone => ExpeditionData?.elements.OfType<ENodeQuest>().All(quest => Expeditions.InstanceReadonly.IsNodeCompleted(quest)) == true;

    public override Timestamp UpdateIconTime => Energy.Updated + Energy.GetAccumulationDuration();

    public CurrencyAmount Energy => Inventory.InstanceReadonly.currency[CurrencyType.ExpeditionEnergy];

    public override bool NeedFinalize => Progress is { NeedFinalize: true };

    public bool CanCollectFreeCurrency => Progress is { CanCollectCurrency: true };
    public int AccumulationCount => Data.energyBonusCount;
    public Duration AccumulationDuration => Data.energyBonusAccumulation;
    public Timestamp AccumulationTime => Progress?.AccumulationTime ?? Timestamp.Null;

    public override void ShowTipsScreen() => ScreenController.Screen<ExpeditionTipScreen>().Show().Forget();

    /// <summary>Opens the event's main screen. If a quest on the current map is ready to start or to be completed, the quest is shown first.</summary>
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
        if (ExpeditionData is { } expedition)
            ExpeditionSystem.ForceUpdateProgress(expedition);
        string guid = Progress?.AnalyticsGuidJson ?? "";
        var made = await TakeProducts();
        var response = await new Promotions.ExpeditionFinalize { data = Data };
        return await ScreenController.Screen<ExpeditionEndScreen>().Show(new ExpeditionEndScreen.Data(this, [.. made, .. response.rewards ?? []], guid));
    }

    /// <summary>Collects the finished products of all workshops, so that they aren't lost at the end of the event.</summary>
    async Task<List<ItemStack>> TakeProducts()
    {
        var products = new List<ItemStack>();
        if (ExpeditionData is not { } expedition || !Expeditions.InstanceReadonly.TryGetExpeditionProgress(expedition, out var run))
            return products;
        foreach (var work in run.ActiveNodes.OfType<ENodeNeedResourcesProgress>()
            .Where(work => work is { finishTime: { IsNull: false, Passed: true } }).ToArray())
            products.AddRange((await new Expeditions.CompleteNeedResourcesNode { node = work.Data, cash = -1, needFinishTimer = true }).rewards ?? []);
        return products;
    }
}
