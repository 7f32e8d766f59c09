namespace Corvane.Gui.Events;

public sealed partial class ArticlesScreen
{
    /// <summary>What this device remembers of the last look, so that the next one can show what is new.</summary>
    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        public int LastArticleIndex;

        /// <summary>The article was written.</summary>
        public bool LastDoneState;

        public int LastGlobalPoints;

        /// <summary>Of the article.</summary>
        public int LastPoints;

        public static StorageData Data => Storage.Player();

        public void Reset() => (LastArticleIndex, LastDoneState, LastGlobalPoints, LastPoints) = (0, false, 0, 0);

        sealed class Storage : LocalStorage.LocalStorageData<ArticlesScreen, StorageData>;
    }
}
