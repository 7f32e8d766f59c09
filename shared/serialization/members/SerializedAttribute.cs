namespace Corvane;

/// <summary>
/// Stores a field or property whatever its access level. A private member of a base class is never stored
/// with its subclasses, even with this mark: make it protected.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public class SerializedAttribute : Attribute;
