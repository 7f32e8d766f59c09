namespace Engine;

/// <summary>Enumerates a list from its end, without allocations. Unlike in a normal enumeration, the loop may remove the current item.</summary>
/// <remarks>
/// The loop may also call code that removes others, for example all of them. It then doesn't fail, but it can visit an item twice, or end before it has
/// visited all that remain.
/// </remarks>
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
