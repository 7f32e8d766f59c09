/*
 * Serves as its own enumerator, in which a single flag decides whether MoveNext still yields the
 * element.
 */
using System.Collections;

namespace Corvane;

/// <summary>A sequence with one element or none, without the cost of a list.</summary>
public struct Single<T>(T element, bool none = false) : IEnumerable<T>, IEnumerator<T>
{
    /// <summary>
    /// If none is true, even the first MoveNext returns false.
    /// </summary>
    bool _stepped = none;

    public readonly T Current => element;

    readonly object? IEnumerator.Current => element;

    /// <summary>
    /// Returns a copy of the struct, so a loop leaves this instance's flag unchanged and the
    /// sequence can be enumerated again.
    /// </summary>
    public readonly Single<T> GetEnumerator() => this;

    readonly IEnumerator<T> IEnumerable<T>.GetEnumerator() => this;

    readonly IEnumerator IEnumerable.GetEnumerator() => this;

    public bool MoveNext()
    {
        if (_stepped)
            return false;
        _stepped = true;
        return true;
    }

    public readonly void Reset() => throw new NotImplementedException();

    public readonly void Dispose()
    {
    }
}
