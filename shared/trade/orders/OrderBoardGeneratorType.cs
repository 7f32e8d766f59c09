namespace Corvane;

/// <summary>The generator that created an order. Profiles store the names and the values, so never change or reuse them.</summary>
public enum OrderBoardGeneratorType
{
    Default = 0,
    First = 1,
    Simple = 2,
    Welcome = 3,
    Factory = 4,
    Hardcore = 5,
    StorageFull = 6,
    StorageEmpty = 7,
    DeleteMe = 8,
}
