namespace Corvane;

/// <summary>Makes a member part of the stored data. Needed for private and protected fields, and for properties whose setter is private, protected or missing.</summary>
/// <remarks>Private members of a base class aren't stored with its subclasses, even with this attribute. Make them protected.</remarks>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public class SerializedAttribute : Attribute;
