namespace Corvane;

/// <summary>Colours, models and layers that many parts of the world share. The values are in <c>content/singletons/GlobalContent.json</c>.</summary>
public sealed partial class GlobalContent : ScriptableSingleton<GlobalContent>
{
    static readonly Color Grey = new(.5f, .5f, .5f);

    // Sorting layers order the renderers in the world: those with higher numbers are drawn in front.
    public static readonly SortingLayer LockedCitySortingLayer = SortingLayer.Define("LockedCity", 1);
    public static readonly SortingLayer WorldUISortingLayer = SortingLayer.Define("WorldUI", 2);
    public static readonly SortingLayer WorldDropSortingLayer = SortingLayer.Define("WorldDrop", 3);

    // Layers are groups of objects that a camera or a ray cast can ignore.
    public static readonly Layer TerrainLayer = LayersUtils.LayerTerrain;
    public static readonly Layer WorldUILayer = Layer.Named("WorldUI");
    public static readonly Layer WorldUICharacterLayer = Layer.Named("WorldUICharacter");
    public static readonly Layer StoneLayer = Layer.Named("Stone");

    /// <summary>The list of assets that are loaded together with the configuration.</summary>
    public AssetReferenceScriptableObject? configAssetsPack;

    /// <summary>The tint of objects in districts of the town that the player hasn't opened yet.</summary>
    public Color lockedCityColor = Grey;

    /// <summary>The tint of objects on land of the farm that the player hasn't opened yet.</summary>
    public Color vignetteColor = Grey;

    /// <summary>The colour that covers the ground of closed districts.</summary>
    public Color lockedCityAreaColor = Grey;

    /// <summary>The colour that covers the ground of the district that the player can open next.</summary>
    public Color nextCityAreaColor = Grey;

    /// <summary>The signs for farm land that the player can open. The land's position determines which one is shown.</summary>
    public AssetReferenceGameObject[] expansionTables = [];

    /// <summary>The light on farm land that the player can open.</summary>
    public AssetReferenceGameObject? expansionLight;

    /// <summary>The model on farm land that is being cleared.</summary>
    public AssetReferenceGameObject? expansionProcess;

    /// <summary>The models of construction sites.</summary>
    public BuildingConstructConfig buildingsContruct = new();

    /// <summary>The tint of expedition objects below thin clouds.</summary>
    public Color expeditionCloudColor = Color.White;

    /// <summary>The brightness of the haze in front of these objects, from 0 to 1. 0 means no haze.</summary>
    public float expeditionTint = .5f;
}
