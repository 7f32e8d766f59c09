/*
 * Builds new nodes that take their file and line from an existing node; the public methods all
 * create them through Make, and the caller must put the result into a record itself.
 */
using System.Globalization;

namespace Corvane;

/// <summary>Creates JSON values for records. Errors in these values are reported at the line of <paramref name="source"/>.</summary>
readonly struct PackNodeWriter(PackNode source)
{
    public PackNode Text(string text) => Make(PackNodeKind.Text, text);

    public PackNode Numbers(params ReadOnlySpan<int> numbers)
    {
        var array = Make(PackNodeKind.Array);
        // Numbers are kept as text, so the invariant culture keeps a minus sign the same on every
        // machine.
        foreach (int number in numbers)
            array.Items.Add(Make(PackNodeKind.Number, number.ToString(CultureInfo.InvariantCulture)));
        return array;
    }

    public PackNode Array(IEnumerable<PackNode> items)
    {
        var array = Make(PackNodeKind.Array);
        // Runs a lazy query here, so its exceptions surface now; the items keep their own file and
        // line.
        array.Items.AddRange(items);
        return array;
    }

    public PackNode Object(params ReadOnlySpan<(string Name, PackNode Value)> members)
    {
        var value = Make(PackNodeKind.Object);
        foreach (var (name, member) in members)
            value.Members.Add(name, member);
        return value;
    }

    PackNode Make(PackNodeKind kind, string text = "") => new() { File = source.File, Line = source.Line, Kind = kind, Text = text };
}
