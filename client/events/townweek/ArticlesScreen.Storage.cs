using Corvane.Events;

namespace Corvane.Gui.Events;

public sealed partial class ArticlesScreen
{
    /// <summary>The state of the newspaper that the player saw last, stored on this device. The next opening animates the changes since then.</summary>
    /// <remarks>The numbers of reached awards stay in the event's state, because players have them stored there. Its Reset also calls this one.</remarks>
    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        public int LastArticleIndex;

        /// <summary>Whether all awards of the article <see cref="LastArticleIndex"/> were reached, so that it had a stamp.</summary>
        public bool LastDoneState;

        /// <summary>The golden points of the whole week.</summary>
        public int LastGlobalPoints;

        /// <summary>The points of the article <see cref="LastArticleIndex"/>.</summary>
        public int LastPoints;

        public static StorageData Data => Storage.Player();

        static CoreEventPromoBehaviour.StorageData Awards => CoreEventPromoBehaviour.StorageData.Data;

        // Both stored numbers of awards are -1 before the newspaper is first opened.

        /// <summary>Returns how many awards of the article <see cref="LastArticleIndex"/> were shown as reached.</summary>
        public int GetArticleAwards() => Math.Max(0, Awards.lastAwardIndex);

        /// <summary>Returns how many awards of the whole week were shown as reached.</summary>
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
