using Google.FlatBuffers;

namespace Corvane;

/// <summary>Reads one table of a frame. Each field has a numbered slot, and any field may be missing.</summary>
/// <remarks>
/// Frames come from the network and can be malicious. The library rejects references to data outside the frame, but a
/// small frame could refer to the same data thousands of times. All tables of a frame therefore share a limit for
/// the amount of data that is copied.
/// <para>The slots are the same as in <see cref="FrameWriter"/>. Servers and older versions of the game use them, too, so they must never change.</para>
/// </remarks>
readonly struct FrameReader
{
    readonly Table _table;
    readonly Allowance _allowance;

    FrameReader(int position, ByteBuffer frame, Allowance allowance)
    {
        _table = new(position, frame);
        _allowance = allowance;
    }

    public static FrameReader Open(Stream stream)
    {
        byte[] bytes = new byte[stream.Length];
        stream.Position = 0;
        stream.ReadExactly(bytes);
        var frame = new ByteBuffer(bytes);
        return new(frame.GetInt(0), frame, new(bytes.Length));
    }

    public SharedMessage ReadMessage() => new()
    {
        Id = Int(0),
        Route = Table(1)?.ReadRoute(),
        Data = Bytes(2),
        GameSessionTime = Int(3),
        PreHash = Text(4),
        PostHash = Text(5),
        ProfileData = Table(6)?.ReadProfile(),
        Error = Table(7)?.ReadError(),
    };

    public ProfileData ReadProfile()
    {
        var profile = new ProfileData
        {
            Id = Text(0),
            Hash = Text(1),
            Version = StringVersion.FromString(Text(2)),
            IsCheater = Field(3) is var offset and not 0 && _table.bb.Get(offset) != 0,
            Data = new(),
        };
        foreach (var module in Tables(4))
            profile[module.Text(0) ?? throw new InvalidDataException("A module of the profile has no name")] = module.Bytes(1);
        return profile;
    }

    public ProfilingMessage ReadProfiling() => new()
    {
        Version = (ProtocolVersion)Int(0, (int)ProtocolVersion.Ver1_0),
        Seed = Int(1),
        Route = Text(2),
        ExecutionTime = (uint)Int(3),
    };

    /// <summary>Returns the table that a field refers to, or null if the field is missing.</summary>
    public FrameReader? Table(int slot) =>
        Field(slot) is var offset and not 0 ? new(_table.__indirect(offset), _table.bb, _allowance) : null;

    MessageRoute ReadRoute() => new(Text(0)!, Text(1)!, Text(2), Text(3));

    SharedError ReadError() => new() { Type = (ErrorType)Int(0), Message = Text(1), StackTrace = Text(2) };

    IEnumerable<FrameReader> Tables(int slot)
    {
        var (start, count) = Vector(slot);
        for (int i = 0; i < count; i++)
            yield return new(_table.__indirect(start + 4 * i), _table.bb, _allowance);
    }

    int Int(int slot, int missing = 0) => Field(slot) is var offset and not 0 ? _table.bb.GetInt(offset) : missing;

    string? Text(int slot)
    {
        if (Field(slot) == 0)
            return null;
        var (start, length) = Vector(slot);
        _allowance.Take(length);
        return _table.bb.GetStringUTF8(start, length);
    }

    byte[]? Bytes(int slot)
    {
        if (Field(slot) == 0)
            return null;
        var (start, length) = Vector(slot);
        _allowance.Take(length);
        return _table.bb.ToArray<byte>(start, length);
    }

    (int start, int length) Vector(int slot)
    {
        // The library expects offsets from the start of the table, not of the frame.
        int offset = Field(slot);
        return offset == 0 ? default : (_table.__vector(offset - _table.bb_pos), _table.__vector_len(offset - _table.bb_pos));
    }

    /// <summary>Returns the position of a field in the frame, or 0 if the field is missing.</summary>
    int Field(int slot) => _table.__offset(4 + 2 * slot) is var offset and not 0 ? offset + _table.bb_pos : 0;

    /// <summary>Limits how much data can be copied from a frame, because a malicious frame could refer to the same text thousands of times.</summary>
    /// <remarks>In a valid frame, only a few fields share a text, so four times the length of the frame is enough.</remarks>
    sealed class Allowance(int frameLength)
    {
        long _left = 4L * frameLength;

        public void Take(int length)
        {
            _left -= length;
            if (length < 0 || _left < 0)
                throw new InvalidDataException("The frame refers to more data than it holds");
        }
    }
}
