using MongoDB.Bson.IO;

namespace Corvane;

/// <summary>The declaration of global data of one type, with its value until operators store another.</summary>
public class Global<T> : IGlobal where T : class, IGlobalDataInit, new()
{
    public const string ValueName = nameof(Value);

    public T Value = new();

    /// <summary>
    /// The value as it was when the player logged in; without a player, as it is now. Null when the configuration has
    /// no <see cref="GlobalDatabase"/>.
    /// </summary>
    public T? GetData(ItemId owner) => Profile.current is { } profile
        ? profile.GetExtender<GlobalDataExtender>().GetData<T>(owner)
        : GlobalDatabase.Instance?.GetObjectFromSnapshot<T>(owner);

    IGlobalDataInit IGlobal.GetDefault() => Value;

    IGlobalDataInit? IGlobal.Deserialize(byte[] data) =>
        Serialization.Deserialize<T>(new ByteArrayBuffer(data, isReadOnly: true));

    IGlobalDataInit? IGlobal.Data(ItemId owner) => GetData(owner);
}
