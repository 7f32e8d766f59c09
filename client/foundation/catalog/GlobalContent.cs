namespace Corvane;

/// <summary>Colours, models and layers that many parts of the world share. The values are in <c>content/singletons/GlobalContent.json</c>.</summary>
public sealed class GlobalContent : ScriptableSingleton<GlobalContent>
{
    static readonly Color Grey = new(.5f, .5f, .5f);

    /// <summary>Sorting layers for renderers in the world. Layers with higher numbers are drawn in front.</summary>
    public static readonly SortingLayer LockedCitySortingLayer = SortingLayer.Define("LockedCity", 1);
    public static readonly SortingLayer WorldUISortingLayer = SortingLayer.Define("WorldUI", 2);
    public static readonly SortingLayer WorldDropSortingLayer = SortingLayer.Define("WorldDrop", 3);

    public static readonly Layer TerrainLayer = LayersUtils.LayerTerrain;
    public static readonly Layer WorldUILayer = Layer.Named("WorldUI");
    public static readonly Layer WorldUICharacterLayer = Layer.Named("WorldUICharacter");
    public static readonly Layer StoneLayer = Layer.Named("Stone");

    /// <summary>The list of assets that are loaded together with the configuration.</summary>
    public AssetReferenceScriptableObject? configAssetsPack;

    /// <summary>Colours that darken places that the player can't use yet: two for objects and two for the ground of the town's districts.</summary>
    public Color lockedCityColor = Grey, vignetteColor = Grey, lockedCityAreaColor = Grey, nextCityAreaColor = Grey;

    /// <summary>The models on an expansion that is being cleared, and on one that the player can open.</summary>
    public AssetReferenceGameObject? expansionProcess, expansionLight;
    public AssetReferenceGameObject[] expansionTables = [];

    public BuildingConstructConfig buildingsContruct = new();

    public float expeditionTint = .5f;
    public Color expeditionCloudColor = Color.White;

    // The content may set the remaining fields, but the game ignores them. It creates these atlases, materials and models in code.
    public AssetReferenceMaterial? ColoringMaterial, ShadowmapMaterial;
    public AssetReferenceSpriteAtlas? iconsAtlas;
    public AssetReferenceMaterial? EffectSpriteMaterial, CityDistrictAreaMaterial, CityDistrictBorderMaterial;
    public AssetReferenceSprite? SpriteMaskSprite;
    public AssetReferenceMaterial? SpriteMaskMaterial, SpriteMaskedMaterial;
    public AssetReferenceMaterial? ShadowmapCustomMaterial;
    public AssetReferenceMaterial[] MaterialUsingShadowmap = [];
    public AssetReferenceGameObject? ShadowTemplate;
    public Vector3 worldUIRotation = new(30, 0, 0), worldUIScale = new(.01f);
    public AssetReferenceGameObject? moveArrows, roadBuildingMarker;
    public AssetReferenceGameObject? expansionFinal, expansionVignette, expansionFence;
    public AssetReferenceSprite? cloudSprite1, cloudSprite2, cloudSprite3, cloudSprite4, cloudSprite5;
    public AssetReferenceMaterial? cloudMaterial, expeditionPathMaterial;
}
