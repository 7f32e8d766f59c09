namespace Corvane;

/// <summary>Small records of the client that belong to the device and not to the player's profile: what was shown already, what waits to be sent.</summary>
/// <remarks>
/// They are live objects: change them in place, and they are saved when the game is minimised or ends. A class that keeps
/// something derives its door to it: <c>sealed class Storage : LocalStorage.LocalStorageData&lt;MarketScreen, StorageData&gt;;</c>
/// </remarks>
public static class LocalStorage
{
    public static string Filename => Path.Combine(App.Platform.DataFolder, "localStorage");

    /// <summary>Names the records of the player who has logged in.</summary>
    public static string? Player { get; set; }

    static LocalStorageFile File => Utils.GetGlobalScript<LocalStorageFile>();

    /// <summary>Writes all records. The old file stays whole until the new one is.</summary>
    public static void Save() => File.Save();

    public static void Clear()
    {
        File.Records.Clear();
        Save();
    }

    /// <summary>The records of one owner.</summary>
    /// <typeparam name="T1">The owner. The file knows its records by its name, without the namespace.</typeparam>
    /// <typeparam name="T2">What it keeps.</typeparam>
    public abstract class LocalStorageData<T1, T2> where T2 : class, new()
    {
        /// <summary>The record of the player.</summary>
        public static T2 Player() => Get(LocalStorage.Player ?? throw new InvalidOperationException("DeviceId not specified"));

        /// <summary>The record of that name, always the same object. What can't be read is replaced by a new one.</summary>
        public static T2 Get(string name = "") => File.Get<T2>(name == "" ? typeof(T1).Name : $"{typeof(T1).Name}.{name}");
    }
}
