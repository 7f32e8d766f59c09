namespace Corvane;

/// <summary>Marks a private or protected member that is stored, too.</summary>
/// <remarks>Private members of a base class aren't stored with its subclasses, even with this attribute. Make them protected.</remarks>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public class SerializedAttribute : Attribute;
