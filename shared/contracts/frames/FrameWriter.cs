using Google.FlatBuffers;

namespace Corvane;

/// <summary>Writes one frame in the FlatBuffers format. Equal texts are stored only once.</summary>
/// <remarks>
/// The format requires that a table is written after everything that it refers to. The numbers are the slots of the fields: <see cref="FrameReader"/>
/// must read the same ones. The order in which the fields of a table are added doesn't matter to readers.
/// </remarks>
/// <param name="expectedData">The approximate size of the data in bytes, if it is known. The buffer then grows less often.</param>
sealed class FrameWriter(int expectedData = 0)
{
    const int FLATBUFFERBUILDER_DEFAULT_SIZE = 1024;

    readonly FlatBufferBuilder _builder = new(FLATBUFFERBUILDER_DEFAULT_SIZE + expectedData);

    public void Finish(int root, Stream stream)
    {
        _builder.Finish(root);
        var frame = _builder.DataBuffer;
        stream.Write(frame.ToArraySegment(frame.Position, frame.Length - frame.Position));
    }

    public int AddTransport(int message, int? profiling)
    {
        _builder.StartTable(2);
        AddOffset(1, profiling ?? 0);
        AddOffset(0, message);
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

        _builder.StartTable(8);
        _builder.AddInt(0, message.Id, 0);
        _builder.AddInt(3, message.GameSessionTime, 0);
        AddOffset(1, route);
        AddOffset(2, data);
        AddOffset(4, preHash);
        AddOffset(5, postHash);
        AddOffset(6, profile);
        AddOffset(7, error);
        return _builder.EndTable();
    }

    public int AddProfile(ProfileData profile)
    {
        ArgumentNullException.ThrowIfNull(profile.Id);
        int id = AddText(profile.Id);
        int hash = AddText(profile.Hash);
        int version = AddText(profile.Version);
        int modules = AddTables([.. profile.Data!.Select(module => AddModule(module.Key, module.Value))]);

        _builder.StartTable(5);
        AddOffset(4, modules);
        AddOffset(2, version);
        AddOffset(1, hash);
        AddOffset(0, id);
        _builder.AddBool(3, profile.IsCheater, false);
        return _builder.EndTable();
    }

    /// <summary>Adds the server's measurements. Omits their <see cref="ProfilingMessage.Version"/>, because readers assume the only existing version.</summary>
    public int AddProfiling(ProfilingMessage profiling)
    {
        int route = AddText(profiling.Route);
        _builder.StartTable(4);
        AddOffset(2, route);
        _builder.AddInt(1, profiling.Seed, 0);
        _builder.AddUint(3, profiling.ExecutionTime, 0);
        return _builder.EndTable();
    }

    int AddRoute(MessageRoute route)
    {
        int service = AddText(route.Service);
        int module = AddText(route.Module);
        int method = AddText(route.Method);
        int version = AddText(route.VersionId);
        _builder.StartTable(4);
        AddOffset(3, method);
        AddOffset(2, module);
        AddOffset(1, service);
        AddOffset(0, version);
        return _builder.EndTable();
    }

    int AddError(SharedError error)
    {
        int message = AddText(error.Message);
        int stack = AddText(error.StackTrace);
        _builder.StartTable(3);
        AddOffset(2, stack);
        AddOffset(1, message);
        _builder.AddInt(0, (int)error.Type, 0);
        return _builder.EndTable();
    }

    int AddModule(string name, byte[] document)
    {
        ArgumentNullException.ThrowIfNull(document);
        int key = AddText(name);
        int data = AddBytes(document);
        _builder.StartTable(2);
        AddOffset(1, data);
        AddOffset(0, key);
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
