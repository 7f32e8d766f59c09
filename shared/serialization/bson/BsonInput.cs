using System.Buffers.Binary;
using System.Text;
using MongoDB.Bson;
using MongoDB.Bson.IO;
using MongoDB.Bson.Serialization;
using MongoDB.Bson.Serialization.Serializers;

namespace Corvane;

/// <summary>Opens documents that may be damaged or made to do harm.</summary>
static class BsonInput
{
    /// <summary>An empty document: its length and its end.</summary>
    const int SmallestDocument = 5;

    /// <summary>A reader that refuses a length beyond the data before it makes room for it.</summary>
    public static BsonBinaryReader Open(IByteBuffer buffer) =>
        new(new CheckedStream(buffer), new BsonBinaryReaderSettings { MaxDocumentSize = buffer.Length });

    /// <summary>Takes one document from a stream and leaves the stream behind it.</summary>
    public static BsonBinaryReader Open(Stream stream) => Open(ReadDocument(stream));

    /// <summary>
    /// The bytes of a document or array that stays unread for now. A slice of a larger buffer dies with it, so they are
    /// copied; and without its end the document could never be written again.
    /// </summary>
    public static IByteBuffer Keep(IByteBuffer slice)
    {
        using (slice)
        {
            byte[] bytes = slice.ToByteArray();
            if (!IsWhole(bytes))
                throw new FormatException("The document inside the document has no end.");
            return new ByteArrayBuffer(bytes, isReadOnly: true);
        }
    }

    /// <summary>
    /// Fails where the value ahead is nested deeper than anything that is ever written. The BSON library reads its own
    /// objects, and skips JSON, by recursion, and a thread that runs out of stack takes the process with it.
    /// </summary>
    public static void CheckNesting(BsonReader reader)
    {
        var start = reader.GetBookmark();
        int depth = 0;
        do
        {
            depth += Step(reader);
            if (depth > BsonDefaults.MaxSerializationDepth)
                throw new FormatException($"The document is nested more than {BsonDefaults.MaxSerializationDepth} levels deep.");
        }
        while (depth > 0);
        reader.ReturnToBookmark(start);
    }

    /// <summary>The document in these bytes, or null when they are none.</summary>
    public static BsonDocument? TryParse(byte[] bytes)
    {
        if (!IsWhole(bytes))
            return null;
        try
        {
            using var reader = Open(new ByteArrayBuffer(bytes, isReadOnly: true));
            CheckNesting(reader);
            return BsonDocumentSerializer.Instance.Deserialize(BsonDeserializationContext.CreateRoot(reader));
        }
        catch (Exception)
        {
            return null;
        }
    }

    /// <summary>A document starts with its length and ends with a zero.</summary>
    static bool IsWhole(byte[] bytes) =>
        bytes.Length >= SmallestDocument && BinaryPrimitives.ReadInt32LittleEndian(bytes) == bytes.Length && bytes[^1] == 0;

    /// <summary>Moves over one value, name, start or end, and tells by how much that changes the depth.</summary>
    static int Step(BsonReader reader)
    {
        if (reader.State is BsonReaderState.Initial or BsonReaderState.Type or BsonReaderState.ScopeDocument)
            reader.ReadBsonType();
        switch (reader.State)
        {
            case BsonReaderState.EndOfDocument:
                reader.ReadEndDocument();
                return -1;
            case BsonReaderState.EndOfArray:
                reader.ReadEndArray();
                return -1;
            case BsonReaderState.Name:
                reader.SkipName();
                return 0;
        }
        switch (reader.CurrentBsonType)
        {
            case BsonType.Document:
                reader.ReadStartDocument();
                return 1;
            case BsonType.Array:
                reader.ReadStartArray();
                return 1;
            case BsonType.JavaScriptWithScope:
                reader.ReadJavaScriptWithScope();
                return 0;
            default:
                reader.SkipValue();
                return 0;
        }
    }

    /// <summary>The memory grows with what arrives, not with the length that the document claims.</summary>
    static ByteArrayBuffer ReadDocument(Stream stream)
    {
        Span<byte> header = stackalloc byte[sizeof(int)];
        stream.ReadExactly(header);
        int length = BinaryPrimitives.ReadInt32LittleEndian(header);
        if (length < SmallestDocument)
            throw new FormatException($"A document can't be {length} bytes long.");
        using var content = new MemoryStream();
        content.Write(header);
        byte[] chunk = new byte[Math.Min(length, 81920)];
        while (content.Length < length)
        {
            int count = stream.Read(chunk, 0, (int)Math.Min(chunk.Length, length - content.Length));
            if (count == 0)
                throw new EndOfStreamException($"The document ends after {content.Length} of its {length} bytes.");
            content.Write(chunk, 0, count);
        }
        return new ByteArrayBuffer(content.GetBuffer(), length, isReadOnly: true);
    }

    /// <summary>The library makes room for a text before it looks whether there is that much.</summary>
    sealed class CheckedStream(IByteBuffer buffer) : ByteBufferStream(buffer, ownsBuffer: false)
    {
        public override string ReadString(UTF8Encoding encoding)
        {
            long start = Position;
            int length = ReadInt32();
            if (length > Length - Position)
                throw new EndOfStreamException($"A text of {length} bytes goes beyond the end of the document.");
            Position = start;
            return base.ReadString(encoding);
        }
    }
}
