namespace Corvane;

/// <summary>A data asset that is an element of a <see cref="ScriptableSingletonContainer{T, TK}"/>.</summary>
public abstract class ScriptableComponent : DataAsset;
