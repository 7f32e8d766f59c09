using MongoDB.Bson;
using MongoDB.Bson.IO;

namespace Corvane.Tests;

/// <summary>Checks what happens when a document is read into an existing object, and whether that counts as a change.</summary>
public class ReadingOverTests
{
    [Theory]
    // A simple value in the document always counts as a change, even if it is the same.
    [InlineData("Int", "5", "5", "5", true)]
    [InlineData("Text", "'a'", "'a'", "'a'", true)]
    [InlineData("Bytes", "HexData(0, '')", "HexData(0, '')", "HexData(0, '')", true)]
    [InlineData("Int", "5", null, null, false)]
    [InlineData("Text", "'a'", null, null, false)]
    [InlineData("Text", "''", "null", null, true)]
    // Values of another type than the member's are converted if possible.
    [InlineData("Int", "0", "2.5", "2", true)]
    [InlineData("Int", "0", "3.5", "4", true)]
    [InlineData("Int", "0", "' 42 '", "42", true)]
    [InlineData("Int", "0", "NumberLong(7)", "7", true)]
    [InlineData("Int", "0", "NumberDecimal('7')", "7", true)]
    [InlineData("Int", "7", "null", null, true)]
    [InlineData("Double", "0", "true", "1.0", true)]
    [InlineData("Double", "0", "'1,000.5'", "1000.5", true)]
    [InlineData("Int", "7", "{ a : 1 }", "7", true)]
    [InlineData("Key", "0", "NumberLong(2)", "2", true)]
    [InlineData("Key", "7", "null", null, true)]
    [InlineData("Time", "0", "NumberLong(1600000000999)", "1600000000", true)]
    [InlineData("Time", "5", "null", null, true)]
    // Documents are read into the existing object. It counts as changed only if the document contains values for it. Structs always count as changed.
    [InlineData("Leaf", "{ Number : 1 }", "{ }", "{ Leaves : [] }", false)]
    [InlineData("Leaf", "{ Number : 1 }", "{ Number : 2 }", "{ Number : 2, Leaves : [] }", true)]
    [InlineData("Leaf", null, "{ }", "{ Leaves : [] }", true)]
    [InlineData("Leaf", "{ }", "null", null, true)]
    [InlineData("Leaf", "{ }", "5", null, true)]
    [InlineData("Leaf", "{ }", null, null, false)]
    [InlineData("Point", "{ X : 1 }", "{ }", "{ }", true)]
    // Lists, maps and sets are read into the existing collection. A new element is compared with the default value, so an added 0 doesn't count as a change.
    [InlineData("List", "[{ }]", "[{ }]", "[{ Leaves : [] }]", false)]
    [InlineData("List", "[{ }, { }]", "[{ }]", "[{ Leaves : [] }]", true)]
    [InlineData("List", "[{ }]", "null", "[]", true)]
    [InlineData("Map", "{ a : 1 }", "{ a : 1, c : 0 }", "{ a : 1, c : 0 }", false)]
    [InlineData("Map", "{ a : 1, b : 2 }", "{ a : 1 }", "{ a : 1 }", true)]
    [InlineData("Map", "{ a : 1 }", "5", "{ }", true)]
    [InlineData("Set", "[5, 7]", "[5, 7]", "[5, 7]", false)]
    [InlineData("Set", "[5, 7]", "[7, 5]", "[7, 5]", true)]
    [InlineData("Set", "[5, 7, 9]", "[5, 7]", "[5, 7]", true)]
    [InlineData("Set", "[]", "[0]", "[0]", false)]
    [InlineData("Set", "[5]", "5", "[]", true)]
    [InlineData("Set", "[5]", "null", null, true)]
    // Arrays are replaced, but tuples keep the elements that the document lacks.
    [InlineData("Array", "[5, 6]", "[5]", "[5]", true)]
    [InlineData("Array", "[5]", "'text'", null, true)]
    [InlineData("Pair", "[1, true]", "[7]", "[7, true]", true)]
    [InlineData("Pair", "[1, true]", "[7, false, { }]", "[7, false]", true)]
    [InlineData("Pair", "[1, true]", null, "[1, true]", false)]
    public void ReadingIntoAnObjectReportsItsChanges(string member, string? before, string? read, string? after, bool isChange)
    {
        var target = Serialization.Deserialize<Everything>(Document(member, before))!;
        Assert.Same(target, Serialization.Populate(Document(member, read), target, out bool changed));
        Assert.Equal(after == null ? null : Value(after), Member(target, member));
        Assert.Equal(isChange, changed);
    }

    [Theory]
    [InlineData("Int", "NumberLong(2147483648)", typeof(OverflowException))]
    [InlineData("Byte", "300", typeof(OverflowException))]
    [InlineData("Int", "'4.2'", typeof(FormatException))]
    [InlineData("Int", "'1,000'", typeof(FormatException))]
    [InlineData("Int", "ObjectId('0123456789abcdef01234567')", typeof(InvalidCastException))]
    [InlineData("Bool", "1", typeof(InvalidOperationException))]
    [InlineData("Text", "1", typeof(InvalidOperationException))]
    [InlineData("Key", "'First'", typeof(InvalidOperationException))]
    [InlineData("Time", "1.5", typeof(FormatException))]
    [InlineData("Document", "[]", typeof(NotSupportedException))]
    public void ValuesOfAWrongTypeAreRefusedAndChangeNothing(string member, string read, Type error)
    {
        var target = new Everything { Int = 1, Text = "a", Time = new(5) };
        Assert.Throws(error, () => Serialization.Populate(Document(member, read), target, out _));
        Assert.Equal((1, "a", 5), (target.Int, target.Text, (int)target.Time));
    }

    static IByteBuffer Document(string member, string? value) => Stored.Buffer(value == null ? "{ }" : $"{{ {member} : {value} }}");

    static BsonValue Value(string json) => BsonDocument.Parse($"{{ value : {json} }}")["value"];

    static BsonValue? Member(Everything target, string name) =>
        new RawBsonDocument(Serialization.Serialize(target).ToByteArray()).TryGetValue(name, out var value) ? value : null;
}
