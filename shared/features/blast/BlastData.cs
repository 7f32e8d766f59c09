namespace Corvane;

/// <summary>The tile puzzle that is always open.</summary>
public class BlastData : GameItemSingleton<BlastData>
{
    public SceneId needCitySlot;
    public TicketData? energyTicket;
    public FixedChest? tutorialReward;
    public MixedChestLevelDependencyItem[] rewardByLevel = [];
}
