namespace Corvane.Gui.Town;

public sealed partial class ProfileScreen
{
    /// <summary>What the device remembers about the player's use of the citizen card.</summary>
    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        /// <summary>Whether the player has opened the citizen card at least once.</summary>
        public bool isViewed;

        public bool isAvatarHidedFromHUD;

        /// <summary>Whether the player has opened the citizen card (<see cref="ProfileScreen"/>) in the city hall.</summary>
        public bool isPlayerKnowAboutCityHall;

        public static StorageData Data => Storage.Player();

        /// <summary>True if the player has never opened the citizen card, or has new avatars.</summary>
        public bool CanShowNewTip => !isViewed || Variables.InstanceReadonly.newAvatars.Count > 0;

        sealed class Storage : LocalStorage.LocalStorageData<ProfileScreen, StorageData>;
    }
}
