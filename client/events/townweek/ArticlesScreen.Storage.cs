using Corvane.Events;

namespace Corvane.Gui.Events;

public sealed partial class ArticlesScreen
{
    /// <summary>The state of the newspaper that the player saw last, stored on this device. The next opening animates the changes since then.</summary>
    /// <remarks>The awards that were shown as reached are stored with the rest of the event's state, but are also set and read here.</remarks>
    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        public int LastArticleIndex;

        /// <summary>Whether the player has seen that all awards of the article <see cref="LastArticleIndex"/> are reached.</summary>
        public bool LastDoneState;

        public int LastGlobalPoints;

        /// <summary>The points that the newspaper article of <see cref="LastArticleIndex"/> had when the player last saw it.</summary>
        public int LastPoints;

        public static StorageData Data => Storage.Player();

        static CoreEventPromoBehaviour.StorageData Awards => CoreEventPromoBehaviour.StorageData.Data;

        /// <summary>Returns how many awards of the article <see cref="LastArticleIndex"/> the player has seen as reached.</summary>
        public int GetArticleAwards() => Math.Max(0, Awards.lastAwardIndex);

        /// <summary>Returns how many awards of the whole week the player has seen as reached.</summary>
        public int GetGlobalAwards() => Math.Max(0, Awards.lastGoldenAwardIndex);

        public void SetArticle(int points, int awards)
        {
            LastPoints = points;
            Awards.lastAwardIndex = awards;
        }

        public void SetGlobal(int points, int awards)
        {
            LastGlobalPoints = points;
            Awards.lastGoldenAwardIndex = awards;
        }

        public void Reset() => (LastArticleIndex, LastDoneState, LastGlobalPoints, LastPoints) = (0, false, 0, 0);

        sealed class Storage : LocalStorage.LocalStorageData<ArticlesScreen, StorageData>;
    }
}
