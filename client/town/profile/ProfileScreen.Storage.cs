namespace Corvane.Gui.Town;

public sealed partial class ProfileScreen
{
    /// <summary>What the device remembers for the signs that lead to the citizen card: at the avatar in the HUD, and above the city hall.</summary>
    /// <remarks>Both announce the card itself and new avatars. If the avatar is hidden, the city hall has a sign until the card was opened there.</remarks>
    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        /// <summary>Whether the player has opened the card.</summary>
        public bool isViewed;
        /// <summary>Whether the player has hidden the avatar in the HUD.</summary>
        public bool isAvatarHidedFromHUD;
        /// <summary>Whether the player has opened the card in the city hall.</summary>
        public bool isPlayerKnowAboutCityHall;

        public static StorageData Data => Storage.Player();

        /// <summary>Whether both ways to the card have a sign.</summary>
        public bool CanShowNewTip => !isViewed || Variables.InstanceReadonly.newAvatars.Count > 0;

        /// <summary>Remembers that the player has opened the card, and whether that was in the city hall.</summary>
        public void MarkAsViewed(bool openFromHUD)
        {
            if (isViewed && (openFromHUD || isPlayerKnowAboutCityHall))
                return;
            isViewed = true;
            isPlayerKnowAboutCityHall |= !openFromHUD;
            // Updates the signs, which listen to the module Status.
            Status.InstanceReadonly.NotifyChanges();
        }

        sealed class Storage : LocalStorage.LocalStorageData<ProfileScreen, StorageData>;
    }
}
