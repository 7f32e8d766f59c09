namespace Corvane;

public static class GlobalDataExtension
{
    /// <summary>Returns the id under which the global data of a record is stored.</summary>
    public static Guid ToGuid(this ItemId id) => new((int)id, 0, 0, new byte[8]);

    /// <summary>Returns the id under which the global data of a component is stored.</summary>
    public static Guid ToGuid(this ItemId id, FileId file) =>
        new((int)id, (short)file, (short)((int)file >> 16), [1, 0, 0, 0, 0, 0, 0, 0]);

    public static TK? GetData<T, TK>(this T item) where T : GameItemBase, IGlobalData where TK : class, IGlobalDataInit, new() =>
        ((Global<TK>)item.Global).GetData(item.itemId);
}
