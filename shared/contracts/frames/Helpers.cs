using static Corvane.FrameSlots;

namespace Corvane;

/// <summary>Converts messages and profiles to bytes and back, for the network and for files.</summary>
/// <remarks>
/// The format is FlatBuffers without a size prefix or file identifier. Backends use the same format, so slots and
/// types must not change.
/// </remarks>
public static class Helpers
{
    /// <summary>Writes a frame with a message, as clients send and receive it.</summary>
    public static void SerializeSharedMessage(SharedMessage message, Stream stream)
    {
        var frame = new FrameWriter();
        frame.Finish(frame.AddTransport(frame.AddMessage(message), profiling: null), stream);
    }

    /// <summary>Writes a frame with a message and a server's measurements.</summary>
    public static void SerializeTransportMessage(TransportMessage transport, Stream stream)
    {
        ArgumentNullException.ThrowIfNull(transport.Message);
        ArgumentNullException.ThrowIfNull(transport.ProfilingMessage);
        var frame = new FrameWriter();
        var message = frame.AddMessage(transport.Message);
        frame.Finish(frame.AddTransport(message, frame.AddProfiling(transport.ProfilingMessage)), stream);
    }

    public static void SerializeProfileData(ProfileData profile, Stream stream)
    {
        const int aroundModule = 100;
        var frame = new FrameWriter(expectedData: profile.Data!.Values.Sum(document => (document?.Length ?? 0) + aroundModule));
        frame.Finish(frame.AddProfile(profile), stream);
    }

    /// <summary>Reads the message of a frame. Returns null if the frame has none.</summary>
    public static SharedMessage? DeserializeSharedMessage(Stream stream) => FrameReader.Open(stream).Table(TransportSlots.Message)?.ReadMessage();

    public static TransportMessage DeserializeTransportMessage(Stream stream)
    {
        var root = FrameReader.Open(stream);
        return new()
        {
            ProfilingMessage = root.Table(TransportSlots.Profiling)?.ReadProfiling(),
            Message = root.Table(TransportSlots.Message)?.ReadMessage(),
        };
    }

    public static ProfileData DeserializeProfileData(Stream stream) => FrameReader.Open(stream).ReadProfile();
}
