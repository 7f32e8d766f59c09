namespace Corvane;

/// <summary>A record that lists the keys of its texts in the order in which players read them.</summary>
public interface ISortingLocalization
{
    int Priority { get; }
    ISortingLocalization? KeysKeeper { get; }
    IEnumerable<string> GetSortedKeys();
}
