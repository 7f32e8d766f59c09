namespace Corvane;

/// <summary>The tile puzzle that is always open.</summary>
public class BlastData : GameItemSingleton<BlastData>
{
    public SceneId needCitySlot;
    public TicketData? energyTicket;
    public FixedChest? tutorialReward;
    public MixedChestLevelDependencyItem[] rewardByLevel = [];

    /// <summary>The ticket that buys energy for the puzzle.</summary>
    public static ItemId EnergyTicketId => Instance?.energyTicket?.itemId ?? ItemId.None;
}
