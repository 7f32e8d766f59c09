namespace Engine;

/// <summary>Enumerates a list from its end, without allocations. Unlike in a normal enumeration, the loop may remove any items.</summary>
/// <remarks>If so many items are removed that the position is behind the end of the list, the loop ends.</remarks>
readonly struct Backwards<T>(List<T> list)
{
    public Enumerator GetEnumerator() => new(list);

    public struct Enumerator(List<T> list)
    {
        int _index = list.Count;

        public readonly T Current => list[_index];

        public bool MoveNext()
        {
            _index--;
            return _index >= 0 && _index < list.Count;
        }
    }
}
