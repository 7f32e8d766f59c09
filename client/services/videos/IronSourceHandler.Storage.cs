using Corvane.Shell;

namespace Corvane.Services;

// Saves each video until the server has given its reward, because the game may end before that.
public sealed partial class IronSourceHandler
{
    /// <summary>The saved video. Its <see cref="StorageData.adsData"/> is null if there is none.</summary>
    static StorageData Pending => Storage.Player();

    /// <summary>Saves a video that is about to start.</summary>
    static void SaveVideo(AdvertisementDataBase data, AnyObjectWrapper rewardParams) =>
        Save(data, rewardParams, Timestamp.Now, MemoryController.GetMemoryInfo());

    /// <summary>Deletes the saved video, because its reward was given or can't be requested.</summary>
    static void ForgetVideo() => Save(null, default, Timestamp.Null, default);

    static void Save(AdvertisementDataBase? data, AnyObjectWrapper rewardParams, Timestamp start, MemoryInfo memory)
    {
        var pending = Pending;
        pending.adsData = data;
        pending.rewardParams = rewardParams;
        pending.adsTimestamp = start;
        pending.onShowMemory = memory;
        // Otherwise, the change would be lost if the game ended unexpectedly.
        LocalStorage.Save();
    }

    sealed class Storage : LocalStorage.LocalStorageData<IronSourceHandler, StorageData>;

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        public AdvertisementDataBase? adsData;
        public AnyObjectWrapper rewardParams;

        /// <summary>When the video started.</summary>
        public Timestamp adsTimestamp;

        /// <summary>The memory use when the video started, for analytics.</summary>
        public MemoryInfo onShowMemory;

        /// <summary>Whether the reward can still be requested. False if the server has already given it, or if the video started too long ago.</summary>
        public bool IsOpen => adsData is { CanGiveLater: true } && Timestamp.Now < adsTimestamp + Duration.Minutes(5) && !IsGiven
            && Advertisement.InstanceReadonly.IsAvailable(adsData);

        bool IsGiven => Advertisement.InstanceReadonly.GetProgress(adsData!)?.lastShowTime > adsTimestamp;
    }
}
