using System.Numerics;

namespace Corvane;

/// <summary>What tutorials need and give, and what they change about the rules while they run.</summary>
public class TutorialData : GameItemSingleton<TutorialData>
{
    /// <summary>Where the first tutorial leads the player to build the bakery.</summary>
    public Vector2 bakeryCameraFocus;

    public TutorialSpeedup[] customSpeedups = [];

    /// <summary>Offered again when the player left in the middle; all others are given up.</summary>
    public TutorialId[] resetOnValidate = [];

    public float startTutorCamSize = 2.5f;

    /// <summary>For the end of each tutorial.</summary>
    public TutorialResources[] rewards = [];

    /// <summary>What the player must have when each tutorial starts.</summary>
    public TutorialResources[] requiredItems = [];
}

/// <summary>While the tutorial runs, every speed-up has this price.</summary>
public class TutorialSpeedup
{
    public TutorialId id;
    public int cashCost;
}

public class TutorialResources
{
    public TutorialId id;

    /// <summary>Given in any case, instead of only what the player lacks.</summary>
    public bool alwaysAdd;

    public ItemStack[] items = [];
}
