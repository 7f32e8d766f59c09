namespace Corvane.Gui.Events;

public sealed partial class ArticlesScreen
{
    /// <summary>The state of the newspaper that the player saw last, stored on this device. The next opening animates the changes since then.</summary>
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

        public void Reset() => (LastArticleIndex, LastDoneState, LastGlobalPoints, LastPoints) = (0, false, 0, 0);

        sealed class Storage : LocalStorage.LocalStorageData<ArticlesScreen, StorageData>;
    }
}
