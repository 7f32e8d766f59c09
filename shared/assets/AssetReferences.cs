namespace Corvane;

/// <summary>Refers to a template from which objects are created, such as a model, a view or a part of a screen.</summary>
public class AssetReferenceGameObject : AssetReference;

/// <summary>Refers to an asset that contains only data.</summary>
public class AssetReferenceScriptableObject : AssetReference;

public class AssetReferenceSprite : AssetReference;

/// <summary>Refers to the small picture of an item, which lists, tooltips and prices show.</summary>
public class Icon : AssetReferenceSprite;

public class AssetReferenceTexture : AssetReference;

public class AssetReferenceMaterial : AssetReference;

public class AssetReferenceSpriteAtlas : AssetReference;

public class AssetReferenceAudioClip : AssetReference;

public class AssetReferenceScene : AssetReference;
