namespace Corvane;

/// <summary>Makes a private or protected member part of the stored data.</summary>
/// <remarks>Private members of a base class aren't stored with its subclasses, even with this attribute. Make them protected.</remarks>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public class SerializedAttribute : Attribute;
