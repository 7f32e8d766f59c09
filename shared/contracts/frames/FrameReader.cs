using Google.FlatBuffers;
using static Corvane.FrameSlots;

namespace Corvane;

/// <summary>Reads one table of a frame. Each field has a numbered slot (<see cref="FrameSlots"/>), and any field may be missing.</summary>
/// <remarks>
/// Frames come from the network and can be malicious. The library rejects references to data outside the frame, but a
/// small frame could refer to the same data thousands of times. All tables of a frame therefore share a limit for
/// the amount of data that is copied.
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
        Id = Int(MessageSlots.Id),
        Route = Table(MessageSlots.Route)?.ReadRoute(),
        Data = Bytes(MessageSlots.Data),
        GameSessionTime = Int(MessageSlots.GameSessionTime),
        PreHash = Text(MessageSlots.PreHash),
        PostHash = Text(MessageSlots.PostHash),
        ProfileData = Table(MessageSlots.Profile)?.ReadProfile(),
        Error = Table(MessageSlots.Error)?.ReadError(),
    };

    public ProfileData ReadProfile()
    {
        var profile = new ProfileData
        {
            Id = Text(ProfileSlots.Id),
            Hash = Text(ProfileSlots.Hash),
            Version = StringVersion.FromString(Text(ProfileSlots.Version)),
            IsCheater = Field(ProfileSlots.IsCheater) is var offset and not 0 && _table.bb.Get(offset) != 0,
            Data = new(),
        };
        foreach (var module in Tables(ProfileSlots.Modules))
        {
            string name = module.Text(ModuleSlots.Name) ?? throw new InvalidDataException("A module of the profile has no name");
            profile[name] = module.Bytes(ModuleSlots.Data);
        }
        return profile;
    }

    public ProfilingMessage ReadProfiling() => new()
    {
        Version = (ProtocolVersion)Int(ProfilingSlots.Version, (int)ProtocolVersion.Ver1_0),
        Seed = Int(ProfilingSlots.Seed),
        Route = Text(ProfilingSlots.Route),
        ExecutionTime = (uint)Int(ProfilingSlots.ExecutionTime),
    };

    /// <summary>Returns the table that a field refers to, or null if the field is missing.</summary>
    public FrameReader? Table(int slot) =>
        Field(slot) is var offset and not 0 ? new(_table.__indirect(offset), _table.bb, _allowance) : null;

    MessageRoute ReadRoute() =>
        new(Text(RouteSlots.Version)!, Text(RouteSlots.Service)!, Text(RouteSlots.Module), Text(RouteSlots.Method));

    SharedError ReadError() =>
        new() { Type = (ErrorType)Int(ErrorSlots.Type), Message = Text(ErrorSlots.Message), StackTrace = Text(ErrorSlots.StackTrace) };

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
