namespace Corvane;

/// <summary>The base class of attributes that the start-up scan handles.</summary>
public abstract class ReflectionInitAttribute : Attribute;
