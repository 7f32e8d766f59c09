namespace Corvane;

/// <summary>Adds a member to the stored data. Needed for private and protected fields, and properties whose setter is private, protected or missing.</summary>
/// <remarks>Private members of a base class aren't stored with its subclasses, even with this attribute. Make them protected.</remarks>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public class SerializedAttribute : Attribute;
