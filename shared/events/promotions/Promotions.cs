namespace Corvane.Modules;

/// <summary>The promotions and events that run for the player.</summary>
[ModuleVersion(2)]
public sealed partial class Promotions : Module<Promotions>
{
    public ItemCollection<PromoData, PromoResult> completed { get; internal set; } = new();

    public ItemCollection<PromoData, PromoProgress> progress { get; internal set; } = new();

    /// <summary>The player may start the event now, without a schedule.</summary>
    public bool EventAvailableToStartAsEmbed(EventData? data) =>
        data is ScheduledEventData { embedEvent: true } scheduled && !IsKnown(data) && !scheduled.alternativeEvents.Any(IsKnown);

    /// <summary>The first running event that is played on the expedition.</summary>
    public IExpeditionEventProgress? GetExpeditionEventProgress(ExpeditionData? expedition) => progress.Values
        .OfType<IExpeditionEventProgress>()
        .FirstOrDefault(progress => Equals(progress.Expedition, expedition));

    public override void Deserialize(SerializeMode mode)
    {
        completed ??= new();
        progress ??= new();
    }

    bool IsKnown(PromoData data) => progress.ContainsKey(data) || completed.ContainsKey(data);
}
