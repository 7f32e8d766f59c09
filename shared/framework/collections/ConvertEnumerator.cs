using System.Collections;

namespace Corvane;

/// <summary>Walks another enumerator and converts on the way, anew at each read of <see cref="Current"/>.</summary>
public readonly struct ConvertEnumerator<TFrom, TTo>(IEnumerator<TFrom> from, Func<TFrom, TTo> convert) : IEnumerator<TTo>
{
    public TTo Current => convert(from.Current);

    object? IEnumerator.Current => Current;

    public bool MoveNext() => from.MoveNext();

    public void Reset() => from.Reset();

    public void Dispose() => from.Dispose();
}
