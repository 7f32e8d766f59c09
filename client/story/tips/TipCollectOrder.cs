using Corvane.Streets;

namespace Corvane.Story;

/// <summary>Suggests delivering an order that is ready. Ted says it beside his scooter.</summary>
public sealed class TipCollectOrder(TipData data) : Tip(data)
{
    public override bool CanShow => IsTedWaiting && Orderboard.InstanceReadonly.hasReadyOrder;

    // Ted must disappear as soon as the scooter leaves, because he is also on the scooter then.
    public override float CanHideDelay => .1f;

    protected override CharacterData CharacterData => GlobalConfigs.Instance.characters.ted;

    // After the tip, Ted reappears at his house only if he hasn't left on the scooter.
    protected override bool IsFree => IsTedWaiting;

    static bool IsTedWaiting => GameSceneDelivery.Get() is { IsAtRest: true };

    public override Task Show() => ShowCharacter(TipTexts.CollectOrder, GameSceneDelivery.Get()!.RiderPosition);
}
