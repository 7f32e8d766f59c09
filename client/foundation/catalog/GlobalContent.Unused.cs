namespace Corvane;

// Members that the game doesn't use. Most are fields for things that it creates in code. The game's own content file doesn't set them, but those of other
// servers may, and a file with a field that doesn't exist can't be read.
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

    // The angles, in degrees, and the scale of UI inside the world. The game draws this UI in front of the world instead.
    public Vector3 worldUIRotation = new(30, 0, 0), worldUIScale = new(.01f);
    // The layers of this UI. They are constants, not fields of the content.
    public static readonly SortingLayer WorldUISortingLayer = SortingLayer.Define("WorldUI", 2), WorldDropSortingLayer = SortingLayer.Define("WorldDrop", 3);
    public static readonly Layer WorldUILayer = Layer.Named("WorldUI"), WorldUICharacterLayer = Layer.Named("WorldUICharacter");
}
