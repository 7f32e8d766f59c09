namespace Corvane;

/// <summary>A reference to an asset that bears the record's own name unless the content file gives another one.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class NamedAfterRecordAttribute : Attribute;
