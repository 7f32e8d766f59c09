namespace Corvane;

/// <summary>Stores small data on the device instead of in the player's profile, such as which messages were already shown.</summary>
/// <remarks>
/// The stored objects can be changed directly. They are saved when the game is minimised or closed. To store something, a
/// class declares an accessor: <c>sealed class Storage : LocalStorage.LocalStorageData&lt;MarketScreen, StorageData&gt;;</c>
/// For single values that apply to all players of the device, use <see cref="Platform.Settings"/>.
/// </remarks>
public static class LocalStorage
{
    public static string Filename => Path.Combine(App.Platform.DataFolder, "localStorage");

    /// <summary>The name under which the current player's data is stored, or null before a player is chosen.</summary>
    /// <remarks>Only development builds store the data of each player separately.</remarks>
    public static string? Player { get; set; }

    static LocalStorageFile File => Utils.GetGlobalScript<LocalStorageFile>();

    /// <summary>Writes all data to the file. The old file is replaced only when the new one is complete.</summary>
    public static void Save() => File.Save();

    public static void Clear()
    {
        File.Records.Clear();
        Save();
    }

    /// <summary>Gives a class access to its stored data.</summary>
    /// <typeparam name="T1">The class that owns the data. Its name, without the namespace, is the key in the file. So a class
    /// can own only one type of data, and two owners can't have the same name.</typeparam>
    /// <typeparam name="T2">The type of the data.</typeparam>
    public abstract class LocalStorageData<T1, T2> where T2 : class, new()
    {
        /// <summary>Returns the data for the current player. Throws before a player is chosen.</summary>
        public static T2 Player() => Get(LocalStorage.Player ?? throw new InvalidOperationException("DeviceId not specified"));

        /// <summary>Returns the data with this name, always as the same object. Creates new data if there is none or if it can't be read.</summary>
        public static T2 Get(string name = "") => File.Get<T2>(name == "" ? typeof(T1).Name : $"{typeof(T1).Name}.{name}");
    }
}
