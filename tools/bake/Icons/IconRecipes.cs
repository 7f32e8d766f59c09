using System.Globalization;
using System.Text.RegularExpressions;

namespace Corvane.Bake.Icons;

/// <summary>Reads the lists of icons, which say how each icon is drawn.</summary>
/// <remarks>
/// A line contains the icon's name, followed by a drawing from <c>content/icons</c> with its colours, or by an emoji. If the
/// drawing has a label, a <c>+</c> and the picture for the label can follow.
/// <code>
/// wheat          sheaf-of-rice
/// strawberryJam  jar #F0525A #B21F3A + strawberry
/// </code>
/// A question mark in place of the drawing marks an icon that the game needs, but that doesn't exist yet.
/// </remarks>
sealed partial class IconRecipes(string drawings, Lazy<IconSet> emojis, Report report)
{
    static readonly Layer NotDrawn = Whole("""
        <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 128 128"><rect x="6" y="6" width="116" height="116" rx="20" fill="#FF00C8"/>
        <path d="M44 48c0-28 44-26 42 2-1 18-20 16-20 34M66 98v6" stroke="#FFFF00" stroke-width="14" stroke-linecap="round" fill="none"/></svg>
        """);

    public IEnumerable<(string Name, IReadOnlyList<Layer> Layers)> Read(params IEnumerable<string> lists)
    {
        var known = new HashSet<string>();
        foreach (var (source, words) in lists.SelectMany(TextTable.Read))
        {
            if (!known.Add(words[0]))
                report.Error(source, $"There are two icons with the name '{words[0]}'.");
            yield return (words[0], Layers(source, words));
        }
    }

    IReadOnlyList<Layer> Layers(SourceLine source, string[] words)
    {
        if (words is [_, "?"])
        {
            report.Missing(source, $"icon '{words[0]}'");
            return [NotDrawn];
        }
        int plus = Array.IndexOf(words, "+");
        string[] colors = words[2..(plus < 0 ? words.Length : plus)];
        if (Find(source, words.ElementAtOrDefault(1) ?? "", colors) is not { } ground)
            return [];
        if (plus < 0)
            return [Whole(ground)];

        // The drawing itself defines where its label is: the x and y of the centre, and the size.
        var label = LabelPlace().Match(ground);
        if (!label.Success || plus != words.Length - 2)
        {
            report.Error(source, $"'{words[1]}' must have the attribute data-label, and exactly one picture must follow the '+'.");
            return [];
        }
        float Number(int group) => float.Parse(label.Groups[group].ValueSpan, CultureInfo.InvariantCulture);
        float size = Number(3);
        return Find(source, words[^1], []) is { } top ? [Whole(ground), new(top, Number(1) - size / 2, Number(2) - size / 2, size)] : [];
    }

    string? Find(SourceLine source, string name, string[] colors)
    {
        string drawing = Path.Combine(drawings, name + ".svg");
        string? svg = File.Exists(drawing) ? File.ReadAllText(drawing) : emojis.Value.Svg(name);
        if (svg is null)
            report.Error(source, $"There is neither a drawing nor an emoji with the name '{name}'.");
        for (int i = 0; i < colors.Length; i++)
            svg = svg?.Replace($"{{{i + 1}}}", colors[i]);
        return svg;
    }

    static Layer Whole(string svg) => new(svg, 0, 0, 128);

    [GeneratedRegex("data-label=.([0-9.]+) ([0-9.]+) ([0-9.]+)")]
    private static partial Regex LabelPlace();
}
