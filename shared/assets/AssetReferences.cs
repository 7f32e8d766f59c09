namespace Corvane;

/// <summary>A built object template: a model, a view, a screen part.</summary>
public class AssetReferenceGameObject : AssetReference;

/// <summary>A data asset.</summary>
public class AssetReferenceScriptableObject : AssetReference;

public class AssetReferenceSprite : AssetReference;

/// <summary>A small picture of a thing, shown in lists, tooltips and costs.</summary>
public class Icon : AssetReferenceSprite;

public class AssetReferenceTexture : AssetReference;

public class AssetReferenceMaterial : AssetReference;

public class AssetReferenceSpriteAtlas : AssetReference;

public class AssetReferenceAudioClip : AssetReference;

public class AssetReferenceScene : AssetReference;
