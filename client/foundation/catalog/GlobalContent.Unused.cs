namespace Corvane;

// Fields that the game ignores, because it creates these atlases, materials and models in code. Content files may still set them,
// and a file with a field that doesn't exist can't be read.
public sealed partial class GlobalContent
{
    public AssetReferenceMaterial? ColoringMaterial, ShadowmapMaterial, ShadowmapCustomMaterial, EffectSpriteMaterial, SpriteMaskMaterial, SpriteMaskedMaterial;
    public AssetReferenceMaterial? CityDistrictAreaMaterial, CityDistrictBorderMaterial, cloudMaterial, expeditionPathMaterial;
    public AssetReferenceMaterial[] MaterialUsingShadowmap = [];
    public AssetReferenceSpriteAtlas? iconsAtlas;
    public AssetReferenceSprite? SpriteMaskSprite, cloudSprite1, cloudSprite2, cloudSprite3, cloudSprite4, cloudSprite5;
    public AssetReferenceGameObject? ShadowTemplate, moveArrows, roadBuildingMarker, expansionFinal, expansionVignette, expansionFence;

    /// <summary>The angles in degrees and the scale of UI inside the world. The game draws such UI in front of the world instead.</summary>
    public Vector3 worldUIRotation = new(30, 0, 0), worldUIScale = new(.01f);

    // Layers for such UI. Unlike the fields above, they aren't part of the content.
    public static readonly SortingLayer WorldUISortingLayer = SortingLayer.Define("WorldUI", 2), WorldDropSortingLayer = SortingLayer.Define("WorldDrop", 3);
    public static readonly Layer WorldUILayer = Layer.Named("WorldUI"), WorldUICharacterLayer = Layer.Named("WorldUICharacter");
}
