namespace Corvane;

/// <summary>Base of the marks on types that the start-up scan acts on.</summary>
public abstract class ReflectionInitAttribute : Attribute;
