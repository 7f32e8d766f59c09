using MongoDB.Bson;
using MongoDB.Bson.IO;

namespace Corvane.Tests;

/// <summary>Documents of tests, written as the shell writes them: <c>{ "Long" : NumberLong(5) }</c>.</summary>
static class Stored
{
    public static byte[] Bytes(string json) => BsonDocument.Parse(json).ToBson();

    public static IByteBuffer Buffer(string json) => new ByteArrayBuffer(Bytes(json), isReadOnly: true);

    public static string Text(IByteBuffer buffer) => Text(buffer.ToByteArray());

    /// <summary>The text, and the bytes where they are not the ones that the text stands for.</summary>
    public static string Text(byte[] bytes)
    {
        string text = new RawBsonDocument(bytes).ToJson(new JsonWriterSettings { OutputMode = JsonOutputMode.Shell });
        return Bytes(text).AsSpan().SequenceEqual(bytes) ? text : $"{text} {Convert.ToHexString(bytes)}";
    }
}
