/*
 * Tests the binary FlatBuffers format of messages between client and server. Write and Read pass a
 * message through the helpers and back, and one test reads the raw tables to fix the position of
 * fields. The other tests feed in damaged or specially built frames and measure the memory that
 * reading them takes, since a bad frame must fail with an expected exception and at little cost.
 */
using Google.FlatBuffers;

namespace Corvane.Tests;

public class FrameTests
{
    /// <summary>
    /// Fills the fields with distinct edge cases: a negative time, an empty module and a key
    /// outside ASCII.
    /// </summary>
    static readonly SharedMessage Full = new()
    {
        Id = 7,
        Route = new("1.0-1", "SL", "Status", "Ping"),
        Data = [1, 2, 3],
        GameSessionTime = -5,
        PreHash = "same",
        PostHash = "same",
        ProfileData = new()
        {
            Id = "player",
            Hash = "same",
            Version = "r-1.0-9",
            IsCheater = true,
            Data = new() { ["Status"] = [9, 8, 7, 6], ["Empty"] = [], ["Ünï"] = [1] },
        },
        Error = new() { Type = ErrorType.NotReady, Message = "Später", StackTrace = "at" },
    };

    [Fact]
    public void MessageIsTheSameAfterWritingAndReading()
    {
        var read = Read(Write(Full))!;

        Assert.Equivalent(Full, read, strict: true);
        // Equivalent ignores the order of the keys, so it is checked separately.
        Assert.Equal(["Status", "Empty", "Ünï"], read.ProfileData!.Data!.Keys);
        Assert.False(read.IsOk);
    }

    [Fact]
    public void MissingPartsOfAMessageStayMissing()
    {
        Assert.Equivalent(new SharedMessage(), Read(Write(new())), strict: true);
        // An empty array must not turn into null, which would mean that there is no data.
        Assert.Equal([], Read(Write(new() { Data = [] }))!.Data!);

        using var stream = new MemoryStream();
        Helpers.SerializeTransportMessage(new() { Message = new(), ProfilingMessage = new() { Seed = 3, ExecutionTime = uint.MaxValue } }, stream);
        // The test doesn't rewind the stream after writing, so the helpers must handle its
        // position themselves.
        var profiling = Helpers.DeserializeTransportMessage(stream).ProfilingMessage!;
        Assert.Equal((ProtocolVersion.Ver1_0, 3, uint.MaxValue), (profiling.Version, profiling.Seed, profiling.ExecutionTime));
    }

    /// <summary>Other backends read the fields of a message at these positions.</summary>
    [Fact]
    public void MessageFieldsHaveTheirProtocolPositions()
    {
        var frame = new ByteBuffer(Write(Full));
        // A frame begins with the position of its root table.
        var root = new Table(frame.GetInt(0), frame);
        // Field n of a table has the lookup offset 4 + 2n, so 4 is the first field, 10 the fourth
        // and 12 the fifth. The first field of the root refers to the message.
        var message = new Table(root.__indirect(root.bb_pos + root.__offset(4)), frame);

        Assert.Equal(7, frame.GetInt(message.bb_pos + message.__offset(4)));
        Assert.Equal(-5, frame.GetInt(message.bb_pos + message.__offset(10)));
        Assert.Equal("same", message.__string(message.bb_pos + message.__offset(12)));
        // An offset of 0 means that the field is absent, here the second field of the root.
        Assert.Equal(0, root.__offset(6));
    }

    [Fact]
    public void DamagedFramesCauseNeitherCrashesNorLargeAllocations()
    {
        byte[] frame = Write(Full);
        // Tries each possible cut, from an empty frame to one that lacks only its last byte.
        for (int length = 0; length < frame.Length; length++)
            TryRead(frame[..length]);

        // The fixed seed makes each run damage the same bytes.
        var random = new Random(1);
        for (int round = 0; round < 20_000; round++)
        {
            byte[] damaged = [.. frame];
            // Overwrites one to four bytes, depending on the round, in a fresh copy of the frame.
            for (int i = 0; i <= round % 4; i++)
                damaged[random.Next(damaged.Length)] = (byte)random.Next(256);
            TryRead(damaged);
        }
    }

    /// <summary>If many modules referred to the same bytes, a small frame would expand to gigabytes.</summary>
    [Fact]
    public void FrameThatWouldExpandToGigabytesIsRefused()
    {
        var builder = new FlatBufferBuilder(1024);
        builder.StartVector(1, 100_000, 1);
        builder.Put(new byte[100_000]);
        // The block is stored once, but all 10,000 modules refer to it. Copying it for each would
        // take 10,000 * 100,000 bytes, or 1 GB.
        int block = builder.EndVector().Value;
        int[] modules = new int[10_000];
        for (int i = 0; i < modules.Length; i++)
        {
            // The string must be written before StartTable, as FlatBuffers doesn't allow nested
            // objects.
            int name = builder.CreateString(i.ToString()).Value;
            builder.StartTable(2);
            builder.AddOffset(1, block, 0);
            builder.AddOffset(0, name, 0);
            modules[i] = builder.EndTable();
        }
        builder.StartVector(4, modules.Length, 4);
        foreach (int module in modules)
            builder.AddOffset(module);
        int list = builder.EndVector().Value;
        builder.StartTable(5);
        builder.AddOffset(4, list, 0);
        builder.Finish(builder.EndTable());

        long before = GC.GetAllocatedBytesForCurrentThread();
        Assert.Throws<InvalidDataException>(() => Helpers.DeserializeProfileData(new MemoryStream(builder.SizedByteArray())));
        // The limit leaves room for the copy of the frame made in the call, but not for unpacking
        // the modules.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 20_000_000);
    }

    static void TryRead(byte[] frame)
    {
        long before = GC.GetAllocatedBytesForCurrentThread();
        // Only these exceptions count as a proper refusal. Others, such as NullReferenceException,
        // fail the test.
        try
        {
            Read(frame);
        }
        catch (Exception exception) when (exception is ArgumentException or InvalidDataException or FormatException or OverflowException)
        {
        }
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 100_000);
    }

    static byte[] Write(SharedMessage message)
    {
        using var stream = new MemoryStream();
        Helpers.SerializeSharedMessage(message, stream);
        return stream.ToArray();
    }

    static SharedMessage? Read(byte[] frame) => Helpers.DeserializeSharedMessage(new MemoryStream(frame));
}
