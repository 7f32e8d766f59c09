namespace Corvane;

// Fields that content files may set, but that the game ignores. It creates these atlases, materials and models in code.
public sealed partial class GlobalContent
{
    public AssetReferenceMaterial? ColoringMaterial, ShadowmapMaterial, ShadowmapCustomMaterial, EffectSpriteMaterial, SpriteMaskMaterial, SpriteMaskedMaterial;
    public AssetReferenceMaterial? CityDistrictAreaMaterial, CityDistrictBorderMaterial, cloudMaterial, expeditionPathMaterial;
    public AssetReferenceMaterial[] MaterialUsingShadowmap = [];
    public AssetReferenceSpriteAtlas? iconsAtlas;
    public AssetReferenceSprite? SpriteMaskSprite, cloudSprite1, cloudSprite2, cloudSprite3, cloudSprite4, cloudSprite5;
    public AssetReferenceGameObject? ShadowTemplate, moveArrows, roadBuildingMarker, expansionFinal, expansionVignette, expansionFence;
    public Vector3 worldUIRotation = new(30, 0, 0), worldUIScale = new(.01f);
}
