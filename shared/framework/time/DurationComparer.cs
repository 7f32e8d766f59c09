namespace Corvane;

/// <summary>Sorts durations from short to long.</summary>
public sealed class DurationComparer : IComparer<Duration>
{
    public static readonly DurationComparer Instance = new();

    public int Compare(Duration x, Duration y) => x.value.CompareTo(y.value);
}
