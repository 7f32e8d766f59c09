namespace Corvane.Modules;

/// <summary>The promotions and events that run for the player.</summary>
[ModuleVersion(2)]
public sealed partial class Promotions : Module<Promotions>
{
    public ItemCollection<PromoData, PromoProgress> progress { get; internal set; } = new();

    /// <summary>The first running event that is played on the expedition.</summary>
    public IExpeditionEventProgress? GetExpeditionEventProgress(ExpeditionData? expedition) => progress.Values
        .OfType<IExpeditionEventProgress>()
        .FirstOrDefault(progress => Equals(progress.Expedition, expedition));

    public override void Deserialize(SerializeMode mode) => progress ??= new();
}
