namespace Corvane.Gui.Trade;

// Remembers on this computer when the player last opened the chest of each plane.
public sealed partial class ChestScreenHydro
{
    /// <summary>Returns whether the player hasn't opened this screen since the plane landed. Only then, the chest has its lid.</summary>
    /// <remarks>Ignores the time of the last visit if it is in the future, because the device's clock was wrong then.</remarks>
    public static bool IsNewAward(int planeId) =>
        Hydroplanes.InstanceReadonly.planes![planeId]!.finishTime > GameTime.CorrectPastTime(Storage.Player().GetOpenTime(planeId));

    sealed class Storage : LocalStorage.LocalStorageData<ChestScreenHydro, StorageData>;

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        /// <summary>The times at which this screen was last opened for each plane, by the plane's index. Used by <see cref="IsNewAward"/>.</summary>
        public List<Timestamp> lastOpenTime = [];

        public Timestamp GetOpenTime(int index) => index < lastOpenTime.Count ? lastOpenTime[index] : Timestamp.Null;

        public void SetOpenTime(int index, Timestamp time)
        {
            while (lastOpenTime.Count <= index)
                lastOpenTime.Add(Timestamp.Null);
            lastOpenTime[index] = time;
        }
    }
}
