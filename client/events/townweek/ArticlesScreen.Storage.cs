using Corvane.Events;

namespace Corvane.Gui.Events;

public sealed partial class ArticlesScreen
{
    /// <summary>What the newspaper showed last. The next opening begins with it, and <see cref="News"/> then animates the changes.</summary>
    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        /// <summary>The index of the article that was shown in full.</summary>
        public int LastArticleIndex;

        /// <summary>Whether the article had a stamp, because all its awards were reached.</summary>
        public bool LastDoneState;

        /// <summary>The golden points of the whole week.</summary>
        public int LastGlobalPoints;

        /// <summary>The points of the article.</summary>
        public int LastPoints;

        /// <summary>The data of the current player on this device. Changes are saved automatically when the game is minimised or closed.</summary>
        public static StorageData Data => Storage.Player();

        // The numbers of awards that were shown as reached, for the article and for the whole week. -1 before the newspaper was opened.
        public int LastAwards => Awards.lastAwardIndex;
        public int LastGlobalAwards => Awards.lastGoldenAwardIndex;

        /// <summary>Contains the numbers of awards, because devices already store them there.</summary>
        static CoreEventPromoBehaviour.StorageData Awards => CoreEventPromoBehaviour.StorageData.Data;

        public void SetPoints(int points, int awards) => (LastPoints, Awards.lastAwardIndex) = (points, awards);

        public void SetGlobalPoints(int points, int awards) => (LastGlobalPoints, Awards.lastGoldenAwardIndex) = (points, awards);

        /// <summary>Forgets what the player saw. Called by <see cref="CoreEventPromoBehaviour.StorageData"/>, which also forgets the awards.</summary>
        public void Reset() => (LastArticleIndex, LastDoneState, LastGlobalPoints, LastPoints) = (0, false, 0, 0);

        sealed class Storage : LocalStorage.LocalStorageData<ArticlesScreen, StorageData>;
    }
}
