namespace Corvane;

/// <summary>How every table by player level is read.</summary>
public static class LevelDependencyExt
{
    /// <summary>Blends two values; t is 0 at the first and 1 at the second.</summary>
    public delegate T Interpolation<T>(T a, T b, float t);

    /// <summary>
    /// A row's value holds from its level on. With an interpolation it glides towards the next row's, and before the
    /// first row from <paramref name="starting"/> at level 1. Past the last row its value stays.
    /// </summary>
    /// <param name="rows">In ascending order of their levels.</param>
    /// <param name="level">The player's level.</param>
    /// <param name="starting">The value below the first row.</param>
    /// <param name="interpolate">None for steps.</param>
    public static T GetAtLevel<TRow, T>(this IReadOnlyList<TRow>? rows, int level, T starting, Interpolation<T>? interpolate = null)
        where TRow : ILevelDependencyItem<T> =>
        Find(rows, level, starting, row => row.Level, row => row.Value, interpolate);

    /// <summary>The same for plain values whose levels follow from themselves or their positions.</summary>
    public static T GetAtLevel<T>(this IReadOnlyList<T>? values, int level, T starting, Func<T, int, int> getLevel, Interpolation<T>? interpolate = null) =>
        Find(values?.Select((value, index) => (value, level: getLevel(value, index))).ToArray(), level, starting, row => row.level, row => row.value, interpolate);

    /// <summary>Of the last row; 1 without any.</summary>
    public static int GetMaxLevel<TRow>(this IReadOnlyList<TRow> rows) where TRow : ILevelDependencyItem => rows.Count > 0 ? rows[^1].Level : 1;

    /// <summary>Of all rows; the starting one without any.</summary>
    public static T GetMaxValue<TRow, T>(this IReadOnlyList<TRow> rows, T starting) where TRow : ILevelDependencyItem<T> =>
        rows.Count > 0 ? rows.Max(row => row.Value)! : starting;

    public static float Lerp(float a, float b, float t) => a + (b - a) * Math.Clamp(t, 0, 1);

    static T Find<TRow, T>(IReadOnlyList<TRow>? rows, int level, T starting, Func<TRow, int> levelOf, Func<TRow, T> valueOf, Interpolation<T>? interpolate)
    {
        if (rows is null || rows.Count == 0)
            return starting;
        if (levelOf(rows[^1]) < level)
            return valueOf(rows[^1]);

        int next = 0;
        for (int end = rows.Count; next < end;)
        {
            int middle = (next + end) / 2;
            int at = levelOf(rows[middle]);
            if (at == level)
                return valueOf(rows[middle]);
            if (at < level)
                next = middle + 1;
            else
                end = middle;
        }

        var (lowerLevel, lower) = next == 0 ? (1, starting) : (levelOf(rows[next - 1]), valueOf(rows[next - 1]));
        return interpolate is null
            ? lower
            : interpolate(lower, valueOf(rows[next]), (float)(level - lowerLevel) / (levelOf(rows[next]) - lowerLevel));
    }
}
