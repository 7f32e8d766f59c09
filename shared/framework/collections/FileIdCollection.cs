namespace Corvane;

/// <summary>A collection whose keys are the ids of components inside records.</summary>
public class FileIdCollection<TValue> : EnumIntCollection<FileId, TValue>;
