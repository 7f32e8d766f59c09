using Corvane.Modules;

namespace Corvane.Gui.Town;

public sealed partial class ProfileScreen
{
    /// <summary>What this device remembers of the player's way to the card.</summary>
    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        /// <summary>The card has been opened at least once.</summary>
        public bool isViewed;

        /// <summary>The player has taken the picture off the main screen.</summary>
        public bool isAvatarHidedFromHUD;

        /// <summary>The player has found the card in the city hall.</summary>
        public bool isPlayerKnowAboutCityHall;

        public static StorageData Data => Storage.Player();

        /// <summary>There are pictures that the player hasn't seen.</summary>
        public bool CanShowNewTip => !isViewed || Variables.InstanceReadonly.newAvatars.Count > 0;

        sealed class Storage : LocalStorage.LocalStorageData<ProfileScreen, StorageData>;
    }
}
