namespace Corvane.Gui.Town;

public sealed partial class ProfileScreen
{
    /// <summary>What the device remembers about the player's use of the citizen card.</summary>
    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        /// <summary>Whether the player has opened the citizen card at least once.</summary>
        public bool isViewed;

        /// <summary>Whether the player has hidden the avatar in the HUD. The city hall then has a sign until the citizen card was opened there.</summary>
        public bool isAvatarHidedFromHUD;

        /// <summary>Whether the player has opened the citizen card (<see cref="ProfileScreen"/>) in the city hall.</summary>
        public bool isPlayerKnowAboutCityHall;

        public static StorageData Data => Storage.Player();

        /// <summary>True if the player has never opened the citizen card, or has new avatars.</summary>
        public bool CanShowNewTip => !isViewed || Variables.InstanceReadonly.newAvatars.Count > 0;

        /// <summary>Remembers that the player knows the citizen card, and whether the player has found it in the city hall.</summary>
        public void MarkAsViewed(bool openFromHUD)
        {
            if (isViewed && (openFromHUD || isPlayerKnowAboutCityHall))
                return;
            isViewed = true;
            isPlayerKnowAboutCityHall |= !openFromHUD;
            // Updates the signs that lead to the card. They listen to the module Status.
            Status.InstanceReadonly.NotifyChanges();
        }

        sealed class Storage : LocalStorage.LocalStorageData<ProfileScreen, StorageData>;
    }
}
