namespace Corvane;

// Settings about individual players: what they start with, their avatars, gifts for some of them, and how they confirm which of two towns they keep.
public partial class GlobalConfigs
{
    /// <summary>The expansion of the farm over which the camera starts, as an index into <see cref="HomeSceneData.expansions"/>.</summary>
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

    /// <summary>The word that players type to confirm which of two towns they keep. It is the same in every language. Case doesn't matter.</summary>
    public string socialConfirm = "confirm";
}
