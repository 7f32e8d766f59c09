namespace Corvane;

// What new players start with, their avatars, the gifts that some players get, and how players with two towns confirm which one they keep.
public partial class GlobalConfigs
{
    /// <summary>The index of the farm expansion over which the camera starts.</summary>
    public int cameraStartExpansionId;

    public ItemStack[] newPlayerResources = [];

    /// <summary>The avatars that every player can use from the start.</summary>
    public ItemStack[] defaultAvatars = [];

    /// <summary>The avatar of players who haven't chosen one.</summary>
    public AvatarData DefaultAvatar = null!;

    /// <summary>The player level from which players can choose an avatar.</summary>
    public int AvatarsLevelRequired = 5;

    /// <summary>The gifts for players whose farm was rearranged by an update.</summary>
    public MigrationReward[] farmMigrationRewards = [];

    /// <summary>The gifts for players who installed the game from a certain app store. They get each one when they reach its level.</summary>
    public StoreReward[] storeRewards = [];

    /// <summary>The word that players type to confirm which of two towns they keep. It is the same in every language.</summary>
    public string socialConfirm = "confirm";
}
