namespace Corvane.Gui.Services;

// How often the player has been asked, and when.
public sealed partial class RateUsScreen
{
    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        /// <summary>They have answered, or put it off often enough. From now on they have peace for a while.</summary>
        public bool isRateUs;

        public Timestamp lastShowTime;

        /// <summary>So often they were asked without an answer.</summary>
        public int showIndex;

        public static StorageData Data => Storage.Player();

        /// <summary>They may be asked again.</summary>
        public void Reset() => (isRateUs, showIndex) = (false, 0);

        public void SetRateUs() => isRateUs = true;

        public void AddShowIndex() => showIndex++;

        public void SetLastShowTime() => lastShowTime = Timestamp.Now;

        public void ClearLastShowTime() => lastShowTime = Timestamp.Null;

        sealed class Storage : LocalStorage.LocalStorageData<RateUsScreen, StorageData>;
    }
}
