namespace Corvane;

/// <summary>The app store from which the player installed the game.</summary>
public enum StoreType
{
    Unknown = 0,
    GooglePlay = 1,
    Huawei = 2,
    AppStore = 3,
}
