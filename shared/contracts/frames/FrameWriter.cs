using Google.FlatBuffers;
using static Corvane.FrameSlots;

namespace Corvane;

/// <summary>Writes one frame in the FlatBuffers format. Equal texts are stored only once.</summary>
/// <remarks>
/// The format requires that a table is written after everything that it refers to. So each method that adds something returns its offset, counted from the
/// end of the frame. The caller needs it to refer to the data. The offset 0 stands for missing data. The order in which fields are added doesn't matter
/// to readers.
/// </remarks>
/// <param name="expectedData">The approximate size of the data in bytes, if it is known. The buffer then grows less often.</param>
sealed class FrameWriter(int expectedData = 0)
{
    /// <summary>The initial size of the buffer for a frame without much data, in bytes.</summary>
    const int FLATBUFFERBUILDER_DEFAULT_SIZE = 1024;

    readonly FlatBufferBuilder _builder = new(FLATBUFFERBUILDER_DEFAULT_SIZE + expectedData);

    /// <summary>Completes the frame and writes it to a stream.</summary>
    /// <param name="root">The offset of the table that contains all others.</param>
    public void Finish(int root, Stream stream)
    {
        _builder.Finish(root);
        var frame = _builder.DataBuffer;
        stream.Write(frame.ToArraySegment(frame.Position, frame.Length - frame.Position));
    }

    /// <summary>Adds the root table of a frame with a message.</summary>
    /// <param name="message">The offset of the message.</param>
    /// <param name="profiling">The offset of the server's measurements, or null if there are none.</param>
    public int AddTransport(int message, int? profiling)
    {
        _builder.StartTable(TransportSlots.Count);
        AddOffset(TransportSlots.Profiling, profiling ?? 0);
        AddOffset(TransportSlots.Message, message);
        return _builder.EndTable();
    }

    public int AddMessage(SharedMessage message)
    {
        int route = message.Route == null ? 0 : AddRoute(message.Route);
        int preHash = AddText(message.PreHash);
        int postHash = AddText(message.PostHash);
        int data = AddBytes(message.Data);
        int profile = message.ProfileData == null ? 0 : AddProfile(message.ProfileData);
        int error = message.Error == null ? 0 : AddError(message.Error);

        _builder.StartTable(MessageSlots.Count);
        _builder.AddInt(MessageSlots.Id, message.Id, 0);
        _builder.AddInt(MessageSlots.GameSessionTime, message.GameSessionTime, 0);
        AddOffset(MessageSlots.Route, route);
        AddOffset(MessageSlots.Data, data);
        AddOffset(MessageSlots.PreHash, preHash);
        AddOffset(MessageSlots.PostHash, postHash);
        AddOffset(MessageSlots.Profile, profile);
        AddOffset(MessageSlots.Error, error);
        return _builder.EndTable();
    }

    public int AddProfile(ProfileData profile)
    {
        ArgumentNullException.ThrowIfNull(profile.Id);
        int id = AddText(profile.Id);
        int hash = AddText(profile.Hash);
        int version = AddText(profile.Version);
        int modules = AddTables([.. profile.Data!.Select(module => AddModule(module.Key, module.Value))]);

        _builder.StartTable(ProfileSlots.Count);
        AddOffset(ProfileSlots.Modules, modules);
        AddOffset(ProfileSlots.Version, version);
        AddOffset(ProfileSlots.Hash, hash);
        AddOffset(ProfileSlots.Id, id);
        _builder.AddBool(ProfileSlots.IsCheater, profile.IsCheater, false);
        return _builder.EndTable();
    }

    /// <summary>Adds the server's measurements. Omits their <see cref="ProfilingMessage.Version"/>, because readers assume the only existing version.</summary>
    public int AddProfiling(ProfilingMessage profiling)
    {
        int route = AddText(profiling.Route);
        _builder.StartTable(ProfilingSlots.Count);
        AddOffset(ProfilingSlots.Route, route);
        _builder.AddInt(ProfilingSlots.Seed, profiling.Seed, 0);
        _builder.AddUint(ProfilingSlots.ExecutionTime, profiling.ExecutionTime, 0);
        return _builder.EndTable();
    }

    int AddRoute(MessageRoute route)
    {
        int service = AddText(route.Service);
        int module = AddText(route.Module);
        int method = AddText(route.Method);
        int version = AddText(route.VersionId);
        _builder.StartTable(RouteSlots.Count);
        AddOffset(RouteSlots.Method, method);
        AddOffset(RouteSlots.Module, module);
        AddOffset(RouteSlots.Service, service);
        AddOffset(RouteSlots.Version, version);
        return _builder.EndTable();
    }

    int AddError(SharedError error)
    {
        int message = AddText(error.Message);
        int stack = AddText(error.StackTrace);
        _builder.StartTable(ErrorSlots.Count);
        AddOffset(ErrorSlots.StackTrace, stack);
        AddOffset(ErrorSlots.Message, message);
        _builder.AddInt(ErrorSlots.Type, (int)error.Type, 0);
        return _builder.EndTable();
    }

    int AddModule(string name, byte[] document)
    {
        ArgumentNullException.ThrowIfNull(document);
        int key = AddText(name);
        int data = AddBytes(document);
        _builder.StartTable(ModuleSlots.Count);
        AddOffset(ModuleSlots.Data, data);
        AddOffset(ModuleSlots.Name, key);
        return _builder.EndTable();
    }

    int AddText(string? text) => text == null ? 0 : _builder.CreateSharedString(text).Value;

    int AddBytes(byte[]? bytes)
    {
        if (bytes == null)
            return 0;
        _builder.StartVector(1, bytes.Length, 1);
        if (bytes.Length > 0) // The library throws for an empty array.
            _builder.Put(bytes);
        return _builder.EndVector().Value;
    }

    /// <summary>Adds a vector of tables. Starts with the last table, because the FlatBuffers library writes vectors backwards.</summary>
    int AddTables(int[] tables)
    {
        _builder.StartVector(4, tables.Length, 4);
        for (int i = tables.Length - 1; i >= 0; i--)
            _builder.AddOffset(tables[i]);
        return _builder.EndVector().Value;
    }

    /// <summary>Sets a field that refers to other data. If the offset is 0, there is no such data, and the field isn't stored.</summary>
    void AddOffset(int slot, int offset) => _builder.AddOffset(slot, offset, 0);
}
