namespace Corvane;

// Fields that the game ignores, because it creates these things in code. Content files may still set them, and a file with a field that doesn't exist
// can't be read. So a field may only be deleted if no content file sets it.
public sealed partial class GlobalContent
{
    public AssetReferenceSpriteAtlas? iconsAtlas;
    public AssetReferenceMaterial? ColoringMaterial, EffectSpriteMaterial, SpriteMaskMaterial, SpriteMaskedMaterial;
    public AssetReferenceSprite? SpriteMaskSprite;

    public AssetReferenceMaterial? ShadowmapMaterial, ShadowmapCustomMaterial;
    public AssetReferenceMaterial[] MaterialUsingShadowmap = [];
    public AssetReferenceGameObject? ShadowTemplate;

    public AssetReferenceMaterial? CityDistrictAreaMaterial, CityDistrictBorderMaterial;
    public AssetReferenceGameObject? expansionFinal, expansionVignette, expansionFence, moveArrows, roadBuildingMarker;

    public AssetReferenceMaterial? cloudMaterial, expeditionPathMaterial;
    public AssetReferenceSprite? cloudSprite1, cloudSprite2, cloudSprite3, cloudSprite4, cloudSprite5;

    // UI inside the world, which the game draws in front of the world instead: its angles in degrees, its scale and its layers (not part of the content).
    public Vector3 worldUIRotation = new(30, 0, 0), worldUIScale = new(.01f);
    public static readonly SortingLayer WorldUISortingLayer = SortingLayer.Define("WorldUI", 2), WorldDropSortingLayer = SortingLayer.Define("WorldDrop", 3);
    public static readonly Layer WorldUILayer = Layer.Named("WorldUI"), WorldUICharacterLayer = Layer.Named("WorldUICharacter");
}
