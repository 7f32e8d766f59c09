using Corvane.Events;
using Corvane.Modules;
using Corvane.Tutorials;

namespace Corvane.Games;

/// <summary>An event that is played on an expedition.</summary>
public sealed class ExpeditionEventPromoBehaviour(ExpeditionEventData data)
    : ScheduledEventPromoBehavior<ExpeditionEventData, ExpeditionEventPromoProgress>(data), IEventWithAccumulatableItemBehaviour
{
    public ExpeditionData? ExpeditionData => Data.expedition;

    /// <summary>None while it doesn't run.</summary>
    public ActiveExpedition? ActiveExpedition => ExpeditionSystem.GetActiveExpedition(ExpeditionData);

    public override TutorialId IntroTutorialId => TutorialId.ExpeditionIntro;

    public override bool CanStartIntroTutorial => MiniGameTutorial.CanStartIntro(this);

    public override bool NeedShowIconNotify => Inventory.InstanceReadonly.expeditionEnergy > 0;

    public override Timestamp UpdateIconTime => Inventory.InstanceReadonly.currency[CurrencyType.ExpeditionEnergy] is var energy ? energy.Updated + energy.GetAccumulationDuration() : Timestamp.Maximum;

    public override bool NeedFinalize => Progress is { NeedFinalize: true };

    public bool CanCollectFreeCurrency => Progress is { CanCollectCurrency: true };
    public int AccumulationCount => Data.energyBonusCount;
    public Duration AccumulationDuration => Data.energyBonusAccumulation;
    public Timestamp AccumulationTime => Progress?.AccumulationTime ?? Timestamp.Null;

    public override bool TryStartIntroTutorial()
    {
        if (!CanStartIntroTutorial)
            return false;
        ExpeditionTutorial.TryStartIntro().Forget();
        return true;
    }

    /// <summary>The rules may have started the expedition already.</summary>
    protected override async Task OnAnnounceTimer()
    {
        if (Expeditions.InstanceReadonly.GetExpeditionState(ExpeditionData) != ExpeditionState.Active)
            await new Expeditions.StartExpedition { id = ExpeditionData, eventData = Data };
        await base.OnAnnounceTimer();
    }
}
