namespace Corvane;

/// <summary>A collection by component of a configuration item.</summary>
public class FileIdCollection<TValue> : EnumIntCollection<FileId, TValue>;
