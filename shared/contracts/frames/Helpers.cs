namespace Corvane;

/// <summary>
/// The byte form of messages and profiles, on the wire and in files: FlatBuffers without size prefix or file
/// identifier. Backends read and write the same, so slots and types are fixed.
/// </summary>
public static class Helpers
{
    /// <summary>Writes the frame that clients send and get.</summary>
    public static void SerializeSharedMessage(SharedMessage message, Stream stream)
    {
        var frame = new FrameWriter();
        frame.Finish(frame.AddTransport(frame.AddMessage(message), profiling: null), stream);
    }

    /// <summary>Writes a frame with a server's measurements.</summary>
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

    /// <summary>The message of a frame; none when the frame is empty.</summary>
    public static SharedMessage? DeserializeSharedMessage(Stream stream) => FrameReader.Open(stream).Table(0)?.ReadMessage();

    public static TransportMessage DeserializeTransportMessage(Stream stream)
    {
        var root = FrameReader.Open(stream);
        return new() { ProfilingMessage = root.Table(1)?.ReadProfiling(), Message = root.Table(0)?.ReadMessage() };
    }

    public static ProfileData DeserializeProfileData(Stream stream) => FrameReader.Open(stream).ReadProfile();
}
