/*
 * Counts an index down from the list's length, so `Current` is valid only after `MoveNext` returns
 * true.
 */
namespace Corvane;

/// <inheritdoc cref="ArrayUtils.EnumerateBack"/>
public struct EnumerateListBackwards<T>(IReadOnlyList<T> list)
{
    int _index = list.Count;

    public readonly T Current => list[_index];

    public readonly EnumerateListBackwards<T> GetEnumerator() => this;

    public bool MoveNext() => --_index >= 0;
}
