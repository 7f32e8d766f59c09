using Corvane.Modules;

namespace Corvane;

/// <summary>The global data as it was at login. Client and server use this snapshot for the whole session.</summary>
public sealed class GlobalDataExtender : RuntimeExtender, IServerExtender, IClientExtender, IResponseHandler<Status.AuthResponseData>
{
    IReadOnlyDictionary<ItemId, IGlobalDataInit?>? _snapshot;

    public override void Initialize(Profile profile)
    {
    }

    public override void Ready()
    {
    }

    public override void Dispose()
    {
    }

    /// <summary>Adds a snapshot of the global data to the login response. Runs on the server.</summary>
    public void PerformRequest(Status.AuthResponseData response)
    {
        _snapshot = GlobalDatabase.Instance?.SnapshotData();
        response.globalData = new();
        foreach (var (id, value) in _snapshot ?? new Dictionary<ItemId, IGlobalDataInit?>())
            if (value != null)
                response.globalData[id] = Serialization.Serialize(value).ToByteArray();
    }

    /// <summary>Reads the snapshot of the global data from the login response. Runs on the client.</summary>
    public void PerformResponse(Status.AuthResponseData response)
    {
        if (GlobalDatabase.Instance is not { } database)
            return;
        _snapshot = database.GenerateSnapshot(response.globalData?.ToDictionary() ?? []);
        foreach (var (id, value) in _snapshot)
            Logger.Current.Log($"Global Data: {id.ToGuid()} => {Serialization.ToDebugString(value)}");
    }

    public T? GetData<T>(ItemId id) where T : class
    {
        _snapshot ??= GlobalDatabase.Instance?.SnapshotData();
        return _snapshot?.GetValueOrDefault(id) as T;
    }
}
