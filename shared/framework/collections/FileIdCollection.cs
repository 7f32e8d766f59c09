namespace Corvane;

/// <summary>A collection whose keys identify components of a record, such as the tasks of a quest.</summary>
public class FileIdCollection<TValue> : EnumIntCollection<FileId, TValue>;
