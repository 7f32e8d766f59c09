namespace Corvane.Modules;

/// <summary>The farm's dog, its doghouse and its daily presents.</summary>
public sealed partial class FarmDog : Module<FarmDog>
{
    /// <summary>The name that the player gave; empty until then.</summary>
    public string? dogName { get; internal set; }

    /// <summary>Day, in the player's time zone, of the last attempt to claim the daily reward.</summary>
    public int day { get; internal set; }

    public bool dailyClaimed { get; internal set; }

    /// <summary>Place in the premium doghouse's table of chances.</summary>
    public int currentRewardDay { get; internal set; }

    public bool claimedDoghouseReward { get; internal set; }

    /// <summary>A premium doghouse was bought, and the reward that comes with it is still due.</summary>
    public bool needClaimPremiumDoghouseReward { get; internal set; }

    public FarmDogState state { get; internal set; }

    /// <summary>End of the dog's unlocking or of the doghouse's construction.</summary>
    public Timestamp endTime { get; internal set; }
}
