namespace Corvane;

/// <summary>Configuration that lists the keys of its texts in the order in which they are read.</summary>
public interface ISortingLocalization
{
    int Priority { get; }
    ISortingLocalization? KeysKeeper { get; }
    IEnumerable<string> GetSortedKeys();
}
