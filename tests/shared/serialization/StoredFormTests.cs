using System.Globalization;
using MongoDB.Bson;

namespace Corvane.Tests;

/// <summary>Checks the exact bytes of serialized values. They must never change, because saved profiles contain them.</summary>
public class StoredFormTests
{
    static readonly ObjectId SomeId = new("0123456789abcdef01234567");

    static readonly (Everything value, string json)[] Forms =
    [
        (new() { Sbyte = -5, Byte = 200, Short = -300 }, """{ "Sbyte" : -5, "Byte" : 200, "Short" : -300 }"""),
        (new() { Int = int.MinValue, Uint = uint.MaxValue }, """{ "Int" : -2147483648, "Uint" : -1 }"""),
        (new() { Long = 5, Ulong = ulong.MaxValue }, """{ "Long" : NumberLong(5), "Ulong" : NumberLong(-1) }"""),
        (new() { Float = 1.5f, Double = -0.25 }, """{ "Float" : 1.5, "Double" : -0.25 }"""),
        (new() { Float = -0f, Double = double.NaN }, """{ "Double" : NaN }"""),
        (new() { Bool = true, Text = "" }, """{ "Bool" : true, "Text" : "" }"""),
        (new() { Bytes = [] }, """{ "Bytes" : new BinData(0, "") }"""),
        (new() { Tiny = Tiny.Negative, Key = Key.Negative, Huge = Huge.All }, """{ "Tiny" : 255, "Key" : -3, "Huge" : NumberLong(-1) }"""),
        (new() { Time = new(1600000000), Length = new(-61) }, """{ "Time" : 1600000000, "Length" : -61 }"""),
        (new() { Pair = (7, true), Triple = ("a", null, new Leaf()) }, """{ "Pair" : [7, true], "Triple" : ["a", null, { "Leaves" : [] }] }"""),
        (new() { Array = [0, 3], List = [], Map = new() { ["b"] = 0, ["a"] = 1 } }, """{ "Array" : [0, 3], "List" : [], "Map" : { "b" : 0, "a" : 1 } }"""),
        (new() { Set = new() { 3, 1 } }, """{ "Set" : [3, 1] }"""),
        (new() { Leaf = new() { Name = "root", Leaves = [new() { Number = 1 }, null!] } }, """{ "Leaf" : { "Name" : "root", "Leaves" : [{ "Number" : 1, "Leaves" : [] }, null] } }"""),
        (new() { Point = new(0, 2), Place = new(1.5f, 0) }, """{ "Point" : { "Y" : 2 }, "Place" : { "X" : 1.5 } }"""),
        (new() { Id = SomeId }, """{ "Id" : ObjectId("0123456789abcdef01234567") }"""),
        (new() { Any = new(5L) }, """{ "Any" : NumberLong(5) }"""),
        (new() { Any = new(new Leaf { Number = 2 }) }, """{ "Any" : { "Number" : 2, "Leaves" : [] } }"""),
        (new() { Document = new("a", 1), Raw = Stored.Buffer("{ b : 2 }") }, """{ "Document" : { "a" : 1 }, "Raw" : { "b" : 2 } }"""),
    ];

    /// <summary>The members that are written even with their default values, and these values. The texts in <see cref="Forms"/> leave them out.</summary>
    static readonly Dictionary<string, string> Always = new()
    {
        ["Pair"] = "[0, false]",
        ["Triple"] = "[null, null, null]",
        ["Point"] = "{ }",
        ["Place"] = "{ }",
        ["Id"] = """ObjectId("000000000000000000000000")""",
    };

    /// <summary>The members that are empty instead of null if the document lacks them. The values are their serialized forms.</summary>
    static readonly Dictionary<string, string> EmptyAfterReading = new()
    {
        ["Bytes"] = """new BinData(0, "")""",
        ["List"] = "[]",
        ["Map"] = "{ }",
    };

    /// <summary>Swedish and Persian use other minus signs, Persian also other digits and decimal points.</summary>
    [Theory, InlineData(""), InlineData("sv-SE"), InlineData("fa-IR")]
    public void SerializedBytesAreTheSameInEveryCulture(string culture)
    {
        foreach (var (value, json) in Forms)
        {
            string expected = Complete(json, Always);
            string expectedAgain = Complete(json, Always, EmptyAfterReading);

            CultureInfo.CurrentCulture = new CultureInfo(culture);
            var written = Serialization.Serialize(value);
            var readAgain = Serialization.Serialize(Serialization.Deserialize<Everything>(written)!);
            var throughJson = Serialization.Serialize(Serialization.DeserializeFromString<Everything>(Serialization.SerializeToString(value))!);
            CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;

            Assert.Equal(expected, Stored.Text(written));
            Assert.Equal(expectedAgain, Stored.Text(readAgain));
            Assert.Equal(expectedAgain, Stored.Text(throughJson));
        }
    }

    /// <summary>Adds the members that a document lacks, if a table has a value for them. Sorts all members as in <see cref="Everything"/>.</summary>
    static string Complete(string json, params Dictionary<string, string>[] tables)
    {
        var given = BsonDocument.Parse(json);
        var all = new BsonDocument();
        foreach (var field in typeof(Everything).GetFields())
            if (given.Contains(field.Name))
                all.Add(field.Name, given[field.Name]);
            else if (tables.Select(table => table.GetValueOrDefault(field.Name)).FirstOrDefault(value => value != null) is { } value)
                all.AddRange(BsonDocument.Parse($"{{ {field.Name} : {value} }}"));
        return Stored.Text(all.ToBson());
    }
}
