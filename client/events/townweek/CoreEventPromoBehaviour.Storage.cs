namespace Corvane.Events;

public sealed partial class CoreEventPromoBehaviour
{
    /// <summary>What this device remembers of the last look at the event.</summary>
    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        /// <summary>Steps that were shown; -1 before the first look.</summary>
        public int lastAwardIndex = -1, lastGoldenAwardIndex = -1;

        public int lastArticleIndex = -1;

        /// <summary>Of the article at the last change.</summary>
        public int lastPoints = -1;

        /// <summary>When the event began that all this belongs to.</summary>
        public int lastPromoId;

        /// <summary>How the event begins was told. It isn't told again with the next one.</summary>
        public bool cutSceneDone, introDone;

        public static StorageData Data => Storage.Player();

        /// <returns>What it was before.</returns>
        public bool CheckCutSceneDone() => Check(ref cutSceneDone);

        /// <inheritdoc cref="CheckCutSceneDone"/>
        public bool CheckIntroDone() => Check(ref introDone);

        /// <returns>Whether it is a later article than before. A clock that was set right may lead back to an earlier one.</returns>
        public bool CheckArticleIndex(int currentIndex)
        {
            if (currentIndex <= lastArticleIndex)
                return false;
            lastArticleIndex = currentIndex;
            return true;
        }

        /// <returns>Whether the article has got points since the last call.</returns>
        public bool CheckPoints(int currentPoints, out int deltaPoints)
        {
            int last = lastPoints;
            lastPoints = currentPoints;
            deltaPoints = currentPoints - last;
            return last > 0 && deltaPoints > 0;
        }

        /// <summary>The player now looks at the event that began then.</summary>
        /// <returns>Whether an earlier one was remembered.</returns>
        public bool CheckLastPromoId(int currentPromoId)
        {
            bool isOlder = IsOlderThan(currentPromoId);
            lastPromoId = currentPromoId;
            return isOlder;
        }

        public bool IsOlderThan(int currentPromoId) => lastPromoId > 0 && lastPromoId < currentPromoId;

        public void Reset()
        {
            lastAwardIndex = lastGoldenAwardIndex = lastArticleIndex = lastPoints = -1;
            lastPromoId = 0;
        }

        static bool Check(ref bool done)
        {
            bool before = done;
            done = true;
            return before;
        }

        sealed class Storage : LocalStorage.LocalStorageData<CoreEventPromoBehaviour, StorageData>;
    }
}
