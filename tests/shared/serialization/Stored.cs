using MongoDB.Bson;
using MongoDB.Bson.IO;

namespace Corvane.Tests;

/// <summary>Converts test documents from and to the text format of the MongoDB shell, such as <c>{ "Long" : NumberLong(5) }</c>.</summary>
static class Stored
{
    public static byte[] Bytes(string json) => BsonDocument.Parse(json).ToBson();

    public static IByteBuffer Buffer(string json) => new ByteArrayBuffer(Bytes(json), isReadOnly: true);

    /// <summary>Returns a reader that is positioned at the given value, such as <c>[1, 2]</c>.</summary>
    public static BsonBinaryReader OpenValue(string json)
    {
        var reader = new BsonBinaryReader(new MemoryStream(Bytes($"{{ value : {json} }}")));
        reader.ReadStartDocument();
        reader.ReadName();
        return reader;
    }

    public static string Text(IByteBuffer buffer) => Text(buffer.ToByteArray());

    /// <summary>Returns the text of a document. Appends the bytes as hexadecimal digits if the text doesn't describe them completely.</summary>
    public static string Text(byte[] bytes)
    {
        string text = new RawBsonDocument(bytes).ToJson(new JsonWriterSettings { OutputMode = JsonOutputMode.Shell });
        return Bytes(text).AsSpan().SequenceEqual(bytes) ? text : $"{text} {Convert.ToHexString(bytes)}";
    }
}
