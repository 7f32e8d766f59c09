namespace Corvane;

/// <summary>Names a configuration item. Profiles store it: never change, reuse or drop one.</summary>
public enum ItemId
{
    None = 0,
}
