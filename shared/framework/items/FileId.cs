namespace Corvane;

/// <summary>Names a component inside a configuration item. Profiles store it.</summary>
public enum FileId
{
    None = 0,
}
