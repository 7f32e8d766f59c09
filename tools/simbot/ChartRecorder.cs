/*
 * Collects one row of chart values per session and writes them out together. Add must be called
 * after each session, in order, because it hands each chart its previous value, and Draw takes the
 * length of the time axis from the last row. Save writes the same rows as a table and as a
 * picture.
 */
using System.Text;

namespace Source.Bot;

/// <summary>Keeps what the charts say after each session, as a table and as one picture.</summary>
public sealed class ChartRecorder(IReadOnlyList<(string Name, SimulationTestConfig.Chart Chart)> charts)
{
    public const string Picture = "charts.svg", Table = "charts.csv";

    const int Columns = 3, Width = 420, Height = 150, Gap = 40;

    /// <summary>The day, and the value of each chart.</summary>
    readonly List<(double Day, float[] Values)> _rows = [];

    public void Add(SimulationTest run)
    {
        // Before the first row there is no previous value, so each chart starts from 0.
        float[]? last = _rows is [.., (_, var values)] ? values : null;
        _rows.Add((run.ProfileDuration.ToTimeSpan.TotalDays, [.. charts.Select((chart, i) => chart.Chart(run, last?[i] ?? 0))]));
    }

    public void Save(string folder)
    {
        var table = new StringBuilder($"Day,{string.Join(',', charts.Select(chart => chart.Name))}\n");
        foreach (var (day, values) in _rows)
            table.Append($"{day:0.###},{string.Join(',', values)}\n");
        File.WriteAllText(Path.Combine(folder, Table), table.ToString());
        File.WriteAllText(Path.Combine(folder, Picture), Draw());
    }

    string Draw()
    {
        // Rounds up, so 7 charts need 3 rows.
        int rows = (charts.Count + Columns - 1) / Columns;
        var svg = new StringBuilder($"""
            <svg xmlns="http://www.w3.org/2000/svg" width="{Columns * (Width + Gap) + Gap}" height="{rows * (Height + Gap) + Gap}" font-family="sans-serif" font-size="13">
            <rect width="100%" height="100%" fill="white"/>

            """);
        for (int i = 0; i < charts.Count; i++)
            Draw(svg, i);
        return svg.Append("</svg>\n").ToString();
    }

    void Draw(StringBuilder svg, int chart)
    {
        double left = Gap + chart % Columns * (Width + Gap), top = Gap + chart / Columns * (Height + Gap);
        // The tiny minimum avoids a division by zero when there are no rows or all values are 0.
        float most = Math.Max(_rows.Select(row => row.Values[chart]).DefaultIfEmpty().Max(), float.Epsilon);
        double days = Math.Max(_rows is [.., (var last, _)] ? last : 0, double.Epsilon);
        // In SVG, y grows downwards, so the scaled value is subtracted from the bottom edge. The
        // largest value touches the top of the frame.
        var line = _rows.Select(row => $"{left + row.Day / days * Width:0.#},{top + Height - row.Values[chart] / most * Height:0.#}");
        svg.Append($"""
            <text x="{left}" y="{top - 8}">{charts[chart].Name}: up to {most:0.##} in {days:0} days</text>
            <rect x="{left}" y="{top}" width="{Width}" height="{Height}" fill="none" stroke="#ccc"/>
            <polyline points="{string.Join(' ', line)}" fill="none" stroke="#27c"/>

            """);
    }
}
