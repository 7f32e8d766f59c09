namespace Corvane;

// Materials, models and other settings that a content file can contain. The game doesn't need them yet, because it creates most of this in code. The fields
// stay for the content of other servers: a file can only be loaded if there is a field for each of its names.
public sealed partial class GlobalContent
{
    // Sprites, with their tints, effects and masks
    public AssetReferenceSpriteAtlas? iconsAtlas;
    public AssetReferenceSprite? SpriteMaskSprite;
    public AssetReferenceMaterial? ColoringMaterial, EffectSpriteMaterial, SpriteMaskMaterial, SpriteMaskedMaterial;

    // Shadows
    public AssetReferenceGameObject? ShadowTemplate;
    public AssetReferenceMaterial? ShadowmapMaterial, ShadowmapCustomMaterial;
    public AssetReferenceMaterial[] MaterialUsingShadowmap = [];

    // The land of the town and the farm, and marks for buildings and roads that the player edits
    public AssetReferenceMaterial? CityDistrictAreaMaterial, CityDistrictBorderMaterial;
    public AssetReferenceGameObject? expansionFinal, expansionVignette, expansionFence, moveArrows, roadBuildingMarker;

    // Expeditions
    public AssetReferenceMaterial? cloudMaterial, expeditionPathMaterial;
    public AssetReferenceSprite? cloudSprite1, cloudSprite2, cloudSprite3, cloudSprite4, cloudSprite5;

    // UI inside the world: its angles in degrees, and its scale
    public Vector3 worldUIRotation = new(30, 0, 0), worldUIScale = new(.01f);
}
