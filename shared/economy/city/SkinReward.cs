namespace Corvane.Modules;

/// <summary>The presents that some skins of the city give for a while.</summary>
public sealed partial class SkinReward : Module<SkinReward>
{
    public PlayerSkinRewardCollection skinRewards { get; internal set; } = new();

    public override void Deserialize(SerializeMode mode) => skinRewards ??= new();
}
