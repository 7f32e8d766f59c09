using System.Collections;

namespace Corvane;

/// <summary>Converts the elements of another enumerator. Each access to <see cref="Current"/> converts the element again.</summary>
public readonly struct ConvertEnumerator<TFrom, TTo>(IEnumerator<TFrom> from, Func<TFrom, TTo> convert) : IEnumerator<TTo>
{
    public TTo Current => convert(from.Current);

    object? IEnumerator.Current => Current;

    public bool MoveNext() => from.MoveNext();

    public void Reset() => from.Reset();

    public void Dispose() => from.Dispose();
}
