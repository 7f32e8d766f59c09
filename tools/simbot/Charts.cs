/*
 * Summarises all runs in one table and one picture. The constructor asks each BotRun for its
 * values on the days from 0 to the last, and GetSpread reduces them to five numbers. Save and Draw
 * only read the result, indexed by chart, day and quarter, where quarter 0 is the minimum, 2 the
 * median and 4 the maximum.
 */
using System.Text;

namespace Source.Bot;

/// <summary>Saves the charts as a table and as a picture, with the median, the quartiles and the full range of all runs on each day.</summary>
sealed class Charts(IReadOnlyList<string> names, IReadOnlyList<BotRun> runs, int days)
{
    public const string Picture = "charts.svg", Table = "charts.csv";

    const int Columns = 3, Width = 420, Height = 150, Gap = 40;

    /// <summary>The minimum, the quartiles and the maximum of all runs, for each chart and each day.</summary>
    readonly float[][][] _spreads = [.. names.Select((_, chart) =>
        Enumerable.Range(0, days + 1).Select(day => GetSpread([.. runs.Select(run => run.At(day, chart))])).ToArray())];

    public void Save(string folder)
    {
        // These follow the order of GetSpread. The median has an empty mark, and Trim then leaves
        // just the name of the chart.
        string[] marks = ["least", "low", "", "high", "most"];
        var table = new StringBuilder($"Day,{string.Join(',', names.SelectMany(name => marks.Select(mark => $"{name} {mark}".Trim())))}\n");
        for (int day = 0; day <= days; day++)
            table.Append($"{day},{string.Join(',', _spreads.SelectMany(chart => chart[day]))}\n");
        File.WriteAllText(Path.Combine(folder, Table), table.ToString());
        File.WriteAllText(Path.Combine(folder, Picture), Draw());
    }

    /// <summary>Returns the minimum, the lower quartile, the median, the upper quartile and the maximum of some values.</summary>
    internal static float[] GetSpread(float[] values)
    {
        // Sorts the caller's array in place. It must hold at least one value.
        Array.Sort(values);
        return [.. Enumerable.Range(0, 5).Select(quarter =>
        {
            // The index may fall between two values, which are then blended. For 1, 2, 3, 4 the
            // lower quartile has index .75, which gives 1.75.
            float index = quarter / 4f * (values.Length - 1);
            return float.Lerp(values[(int)index], values[(int)MathF.Ceiling(index)], index % 1);
        })];
    }

    string Draw()
    {
        int rows = (names.Count + Columns - 1) / Columns;
        var svg = new StringBuilder($"""
            <svg xmlns="http://www.w3.org/2000/svg" width="{Columns * (Width + Gap) + Gap}" height="{rows * (Height + Gap) + Gap}" font-family="sans-serif" font-size="13">
            <rect width="100%" height="100%" fill="white"/>

            """);
        for (int i = 0; i < names.Count; i++)
            Draw(svg, i);
        return svg.Append("</svg>\n").ToString();
    }

    void Draw(StringBuilder svg, int chart)
    {
        double left = Gap + chart % Columns * (Width + Gap), top = Gap + chart / Columns * (Height + Gap);
        var spreads = _spreads[chart];
        // The highest maximum of all days sets one scale for all five lines, so they can be
        // compared and none rises above the frame.
        float most = Math.Max(spreads.Max(spread => spread[^1]), float.Epsilon);
        float[] end = spreads[^1];
        // Each band runs along its lower line and back along the upper one, so the points of the
        // upper line are reversed. The wide band comes first, because later shapes cover earlier
        // ones.
        svg.Append($"""
            <text x="{left}" y="{top - 8}">{names[chart]}: {end[2]:0.##}, half of them {end[1]:0.##} to {end[3]:0.##}</text>
            <rect x="{left}" y="{top}" width="{Width}" height="{Height}" fill="none" stroke="#ccc"/>
            <polygon points="{Line(0)} {string.Join(' ', Line(4).Split(' ').Reverse())}" fill="#dce8f8" stroke="none"/>
            <polygon points="{Line(1)} {string.Join(' ', Line(3).Split(' ').Reverse())}" fill="#a9c6ee" stroke="none"/>
            <polyline points="{Line(2)}" fill="none" stroke="#27c"/>

            """);

        // A point must not contain a space, because the bands split the line at spaces. The
        // division needs at least one day, and BotOptions.Read accepts no less.
        string Line(int quarter) =>
            string.Join(' ', spreads.Select((spread, day) => $"{left + (double)day / days * Width:0.#},{top + Height - spread[quarter] / most * Height:0.#}"));
    }
}
