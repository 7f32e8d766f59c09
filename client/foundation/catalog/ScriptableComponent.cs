namespace Corvane;

/// <summary>A part of a <see cref="ScriptableSingletonContainer{T, TK}"/>.</summary>
public abstract class ScriptableComponent : DataAsset;
