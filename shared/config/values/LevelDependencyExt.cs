namespace Corvane;

/// <summary>Looks up values in tables by player level.</summary>
public static class LevelDependencyExt
{
    /// <summary>Interpolates between two values: returns <c>a</c> if <c>t</c> is 0 and <c>b</c> if it is 1.</summary>
    public delegate T Interpolation<T>(T a, T b, float t);

    /// <summary>Returns the value for a player level from a table with a row for some of the levels.</summary>
    /// <param name="rows">The rows of the table, in ascending order of their levels.</param>
    /// <param name="level">The player's level.</param>
    /// <param name="starting">
    /// The value at levels below the first row. With interpolation, only level 1 has this value, and the next levels approach the first row's value.
    /// </param>
    /// <param name="interpolate">Interpolates between the values of neighbouring rows; null to use the lower row's value.</param>
    public static T GetAtLevel<TRow, T>(this IReadOnlyList<TRow>? rows, int level, T starting, Interpolation<T>? interpolate = null)
        where TRow : ILevelDependencyItem<T> =>
        Find(rows, level, starting, row => row.Level, row => row.Value, interpolate);

    /// <summary>Returns the value for a player level from a list of values. <paramref name="getLevel"/> returns the level of each value.</summary>
    /// <param name="values">The values, in ascending order of their levels.</param>
    /// <param name="level">The player's level.</param>
    /// <param name="starting">The value at levels below the first element. With interpolation, only level 1 has this value.</param>
    /// <param name="getLevel">Returns the level of an element from the element and its index.</param>
    /// <param name="interpolate">Interpolates between neighbouring values; null to use the lower one.</param>
    public static T GetAtLevel<T>(this IReadOnlyList<T>? values, int level, T starting, Func<T, int, int> getLevel, Interpolation<T>? interpolate = null) =>
        Find(
            values?.Select((value, index) => (value, level: getLevel(value, index))).ToArray(),
            level, starting, row => row.level, row => row.value, interpolate);

    /// <summary>Returns the level of the last row, or 1 if the table is empty.</summary>
    public static int GetMaxLevel<TRow>(this IReadOnlyList<TRow> rows) where TRow : ILevelDependencyItem => rows.Count > 0 ? rows[^1].Level : 1;

    /// <summary>Returns the highest value in the table, or <paramref name="starting"/> if the table is empty.</summary>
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
