using System.Buffers.Binary;
using System.Text;
using MongoDB.Bson;
using MongoDB.Bson.IO;
using MongoDB.Bson.Serialization;
using MongoDB.Bson.Serialization.Serializers;

namespace Corvane;

/// <summary>Reads documents that may be damaged or malicious.</summary>
static class BsonInput
{
    /// <summary>The size of an empty document in bytes.</summary>
    const int SmallestDocument = 5;

    /// <summary>Returns a reader that checks the lengths in the data before it allocates memory for them.</summary>
    public static BsonBinaryReader Open(IByteBuffer buffer) =>
        new(new CheckedStream(buffer), new BsonBinaryReaderSettings { MaxDocumentSize = buffer.Length });

    /// <summary>Reads one document from a stream. The stream is then positioned after the document.</summary>
    public static BsonBinaryReader Open(Stream stream) => Open(ReadDocument(stream));

    /// <summary>Copies a document or array, so that it can be deserialized later. Throws if the data is incomplete.</summary>
    /// <param name="slice">The data, which is part of a larger buffer. Disposed by this method.</param>
    public static IByteBuffer Copy(IByteBuffer slice)
    {
        using (slice)
        {
            byte[] bytes = slice.ToByteArray();
            if (!IsComplete(bytes))
                throw new FormatException("An embedded document is incomplete.");
            return new ByteArrayBuffer(bytes, isReadOnly: true);
        }
    }

    /// <summary>Throws if the next value is nested more deeply than anything that the game stores.</summary>
    /// <remarks>The BSON library reads nested values by recursion, and a stack overflow would end the process.</remarks>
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

    /// <summary>Returns the document in these bytes, or null if they are invalid.</summary>
    public static BsonDocument? TryParse(byte[] bytes)
    {
        if (!IsComplete(bytes))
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

    /// <summary>Returns whether the bytes start with their own length and end with a zero, as in every document.</summary>
    static bool IsComplete(byte[] bytes) =>
        bytes.Length >= SmallestDocument && BinaryPrimitives.ReadInt32LittleEndian(bytes) == bytes.Length && bytes[^1] == 0;

    /// <summary>
    /// Moves the reader past one value or name, or past the start or end of a document or array. Returns the change in
    /// nesting depth.
    /// </summary>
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

    /// <summary>Reads a document. Allocates memory only for data that really arrives, because the document's length may be wrong.</summary>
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

    /// <summary>Checks the length of each text before the BSON library allocates memory for the text.</summary>
    sealed class CheckedStream(IByteBuffer buffer) : ByteBufferStream(buffer, ownsBuffer: false)
    {
        public override string ReadString(UTF8Encoding encoding)
        {
            long start = Position;
            int length = ReadInt32();
            if (length > Length - Position)
                throw new EndOfStreamException($"A text of {length} bytes is longer than the rest of the document.");
            Position = start;
            return base.ReadString(encoding);
        }
    }
}
