namespace Corvane;

/// <summary>The skin rewards of each city slot.</summary>
public sealed class PlayerSkinRewardCollection : SceneIdCollection<PlayerSkinReward>;
