namespace Corvane;

/// <summary>The store through which the player's copy of the game came.</summary>
public enum StoreType
{
    Unknown = 0,
    GooglePlay = 1,
    Huawei = 2,
    AppStore = 3,
}
