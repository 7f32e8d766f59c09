namespace Corvane;

/// <summary>What made an order. Boards store the numbers: never change or reuse one.</summary>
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
