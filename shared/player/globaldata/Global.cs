using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>Finds a value that all players share: the one stored on the server or, if there is none, the default in <see cref="Value"/>.</summary>
public class Global<T> : IGlobal where T : class, IGlobalDataInit, new()
{
    public const string ValueName = nameof(Value);

    public T Value = new();

    /// <summary>Returns the value that applied at the player's login. If the current thread has no profile, returns the current value.</summary>
    /// <param name="owner">The id of the record that contains this <see cref="Global{T}"/>.</param>
    /// <returns>Null if the configuration has no <see cref="GlobalDatabase"/>, and before <see cref="GlobalDatabase.Initialize"/>.</returns>
    public T? GetData(ItemId owner) => Profile.current is { } profile
        ? profile.GetExtender<GlobalDataExtender>().GetData<T>(owner)
        : GlobalDatabase.Instance?.GetObjectFromSnapshot<T>(owner);

    IGlobalDataInit IGlobal.GetDefault() => Value;

    IGlobalDataInit? IGlobal.Deserialize(byte[] data) =>
        Serialization.Deserialize<T>(new ByteArrayBuffer(data, isReadOnly: true));

    IGlobalDataInit? IGlobal.Data(ItemId owner) => GetData(owner);
}
