namespace Corvane;

/// <summary>Colours, models and layers that many parts of the world share. The values are in <c>content/singletons/GlobalContent.json</c>.</summary>
public sealed partial class GlobalContent : ScriptableSingleton<GlobalContent>
{
    static readonly Color Grey = new(.5f, .5f, .5f);

    /// <summary>The sorting layers of closed districts, UI inside the world and dropped items, from back to front. The game uses only the first.</summary>
    public static readonly SortingLayer
        LockedCitySortingLayer = SortingLayer.Define("LockedCity", 1),
        WorldUISortingLayer = SortingLayer.Define("WorldUI", 2),
        WorldDropSortingLayer = SortingLayer.Define("WorldDrop", 3);

    /// <summary>The layers of paved areas, of the walls of cliffs, and of UI inside the world. No camera or ray cast selects objects by them.</summary>
    public static readonly Layer
        TerrainLayer = LayersUtils.LayerTerrain, StoneLayer = Layer.Named("Stone"),
        WorldUILayer = Layer.Named("WorldUI"), WorldUICharacterLayer = Layer.Named("WorldUICharacter");

    /// <summary>The list of assets that are loaded before the login, for code that can't await them.</summary>
    public AssetReferenceScriptableObject? configAssetsPack;

    /// <summary>The models of construction sites on the farm and in the town.</summary>
    public BuildingConstructConfig buildingsContruct = new();

    /// <summary>The tint of objects in closed districts.</summary>
    public Color lockedCityColor = Grey;

    /// <summary>The colours that cover the ground of closed districts, and of the district that the player can open next.</summary>
    public Color lockedCityAreaColor = Grey, nextCityAreaColor = Grey;

    /// <summary>The tint of objects on closed farm land.</summary>
    public Color vignetteColor = Grey;

    /// <summary>The signs for farm land that the player can open. The land's position determines which one is shown.</summary>
    public AssetReferenceGameObject[] expansionTables = [];

    /// <summary>The light on farm land that the player can open, and the tools on land that is being cleared.</summary>
    public AssetReferenceGameObject? expansionLight, expansionProcess;

    /// <summary>The tint of objects below thin clouds on expeditions.</summary>
    public Color expeditionCloudColor = Color.White;

    /// <summary>The brightness of the haze in front of objects below thin clouds, from 0 to 1. 0 means no haze.</summary>
    public float expeditionTint = .5f;
}
