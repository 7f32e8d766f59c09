namespace Corvane;

// What new players start with, and the gifts that some players get.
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

    /// <summary>The rewards for players whose farm was rearranged by an update.</summary>
    public MigrationReward[] farmMigrationRewards = [];

    /// <summary>The gifts for players who have reached a certain level in the version from an app store.</summary>
    public StoreReward[] storeRewards = [];

    /// <summary>Returns the names of the models that a new player sees first. Each is listed once.</summary>
    public IEnumerable<string> GetFirstViews()
    {
        var onFarm = homeScene.initialMap.Select(placed => placed.entityData.view);
        var inTown = CityData.Instance.GetSlots(district: 0)
            .Where(slot => slot is { initialLevel: > 0, hideIfAnyDependence: false })
            .Select(slot => slot.SlotData?.mainView);
        AssetReferenceGameObject?[] views = [movables.vespa.view, characters.meylin.view, .. onFarm, .. inTown];
        return views.Select(view => view?.guid ?? "").Distinct();
    }
}
