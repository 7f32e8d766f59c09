namespace Corvane;

/// <summary>Marks a reference to an asset that has the same name as the record, unless the content file gives another name.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class NamedAfterRecordAttribute : Attribute;
