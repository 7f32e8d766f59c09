namespace Corvane;

/// <summary>The skin rewards of each lot in the town.</summary>
public sealed class PlayerSkinRewardCollection : SceneIdCollection<PlayerSkinReward>
{
    public override PlayerSkinReward DefaultValue(SceneId key) =>
        key < 0 ? PlayerSkinReward.Empty : throw new NotSupportedException("Player city SceneIds should be negative");
}
