using System.Buffers.Binary;
using MongoDB.Bson.IO;

namespace Corvane.Tests;

/// <summary>Checks that damaged and malicious documents are read as far as possible or refused, without a crash or large allocations.</summary>
public class HostileDocumentTests
{
    /// <summary>How many bytes of memory a read may allocate in addition to a multiple of the document's size.</summary>
    const int Allowance = 4_000_000;

    static readonly byte[] Healthy = Stored.Bytes("""
        {
          Int : 5, Long : NumberLong(5), Double : 1.5, Text : 'some text', Bytes : new BinData(0, 'AAECAwQ='), Key : 1, Time : 5,
          Pair : [1, true], Array : [1, 2, 3], List : [{ Number : 1, Leaves : [{ }, { }] }], Map : { a : 1, b : 2 }, Set : [1, 2],
          Leaf : { Name : 'leaf' }, Point : { X : 1 }, Id : ObjectId('0123456789abcdef01234567'), Any : { a : [1] }, Document : { a : [{ }] },
          Raw : { b : 1 }, Unknown : [{ c : 1 }]
        }
        """);

    [Fact]
    public void DocumentCutAtAnyPositionIsRefused()
    {
        for (int length = 0; length < Healthy.Length; length++)
            Assert.False(TryRead(Healthy[..length]), $"The document was read although only its first {length} bytes exist.");
        Assert.True(TryRead(Healthy));
    }

    [Fact]
    public void DamagedDocumentsCauseNoLargeAllocations()
    {
        var random = new Random(1);
        for (int round = 0; round < 20_000; round++)
        {
            byte[] document = [.. Healthy];
            for (int i = random.Next(1, 4); i > 0; i--)
                document[random.Next(document.Length)] = (byte)random.Next(256);
            TryRead(document);
        }
    }

    /// <summary>Writes a huge number to each position of a document in turn, since any of them may contain a length.</summary>
    [Fact]
    public void HugeLengthsInDocumentsAllocateNoMemory()
    {
        for (int at = 0; at + sizeof(int) <= Healthy.Length; at++)
        {
            byte[] document = [.. Healthy];
            BinaryPrimitives.WriteInt32LittleEndian(document.AsSpan(at), int.MaxValue - 16);
            TryRead(document);
            TryReadStream(document);
        }
    }

    [Theory, InlineData("Leaves"), InlineData("Document"), InlineData("Any"), InlineData("Unknown")]
    public void DeeplyNestedDocumentDoesNotCrashTheProcess(string member)
    {
        byte[] nested = Nest(member, depth: 100_000);
        if (member == "Leaves")
            Assert.ThrowsAny<Exception>(() => Serialization.Deserialize<Leaf>(new ByteArrayBuffer(nested, isReadOnly: true)));
        else
            TryRead(nested);
        Assert.Contains("levels deep", Serialization.ToDebugString(new ByteArrayBuffer(nested, isReadOnly: true)));
    }

    [Fact]
    public void DeeplyNestedJsonDoesNotCrashTheProcess()
    {
        string json = $$"""{ "Unknown" : {{string.Concat(Enumerable.Repeat("""{ "a" : """, 100_000))}} 1 {{new string('}', 100_001)}}""";
        Assert.Throws<FormatException>(() => Serialization.DeserializeFromString<Leaf>(json));
    }

    /// <summary>Returns whether a document can be read. Even after an error, the partly filled object must be serializable.</summary>
    static bool TryRead(byte[] document)
    {
        var target = new Everything();
        long before = GC.GetAllocatedBytesForCurrentThread();
        try
        {
            Serialization.Populate(new ByteArrayBuffer(document, isReadOnly: true), target, out _);
            return true;
        }
        catch (Exception)
        {
            return false;
        }
        finally
        {
            Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, Allowance + 20 * document.Length);
            Serialization.Serialize(target);
        }
    }

    static void TryReadStream(byte[] document)
    {
        long before = GC.GetAllocatedBytesForCurrentThread();
        try
        {
            Serialization.Deserialize(new MemoryStream(document), new Everything());
        }
        catch (Exception)
        {
            // Any error is fine. This method only checks the allocated memory.
        }
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, Allowance);
    }

    /// <summary>Returns a deeply nested document: { member : { member : { … } } }. If the member is "Leaves", each inner document is in an array.</summary>
    static byte[] Nest(string member, int depth)
    {
        using var stream = new MemoryStream();
        using var writer = new BsonBinaryWriter(stream, new() { MaxSerializationDepth = int.MaxValue });
        for (int i = 0; i < depth; i++)
        {
            writer.WriteStartDocument();
            writer.WriteName(member);
            if (member == "Leaves")
                writer.WriteStartArray();
        }
        writer.WriteStartDocument();
        writer.WriteEndDocument();
        for (int i = 0; i < depth; i++)
        {
            if (member == "Leaves")
                writer.WriteEndArray();
            writer.WriteEndDocument();
        }
        return stream.ToArray();
    }
}
