using Corvane.Gui.Events;

namespace Corvane.Events;

public sealed partial class CoreEventPromoBehaviour
{
    /// <summary>Remembers on this device what the player has already seen of the event.</summary>
    /// <remarks>The Check methods store the new value. Those for the introduction return whether it was already shown.</remarks>
    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        /// <summary>How many awards the newspaper last showed as reached, for the day's article and for the whole week. -1 before it was opened.</summary>
        public int lastAwardIndex = -1, lastGoldenAwardIndex = -1;

        /// <summary>The index of the day's article at the last check. The newspaper opens automatically when a later one starts.</summary>
        public int lastArticleIndex = -1;

        /// <summary>The player's points for the day's article at the last check. -1 before the first check.</summary>
        public int lastPoints = -1;

        /// <summary>The town week that the player saw last. Its start time, in seconds since 1970, identifies it. 0 if there is none.</summary>
        public int lastPromoId;

        /// <summary>Whether the introductory scenario and the introductory tutorial have been shown. They aren't repeated in later weeks.</summary>
        public bool cutSceneDone, introDone;

        public static StorageData Data => Storage.Player();

        public bool CheckCutSceneDone() => Replace(ref cutSceneDone, true);
        public bool CheckIntroDone() => Replace(ref introDone, true);

        /// <summary>Stores the index of the day's article. Ignores an index below the stored one, as after a correction of the clock.</summary>
        /// <returns>True if a new article has started since the last call.</returns>
        public bool CheckArticleIndex(int currentIndex)
        {
            bool isNew = currentIndex > lastArticleIndex;
            lastArticleIndex = Math.Max(currentIndex, lastArticleIndex);
            return isNew;
        }

        /// <summary>Stores the player's points for the day's article.</summary>
        /// <param name="deltaPoints">The difference from the last call. It can be negative, because each article begins without points.</param>
        /// <returns>True if the player already had points for the article and has gained more.</returns>
        public bool CheckPoints(int currentPoints, out int deltaPoints)
        {
            int earlierPoints = Replace(ref lastPoints, currentPoints);
            deltaPoints = currentPoints - earlierPoints;
            return earlierPoints > 0 && deltaPoints > 0;
        }

        /// <summary>Stores the week that the player sees now. Returns true if it has replaced an earlier week.</summary>
        public bool CheckLastPromoId(int currentPromoId)
        {
            bool wasOlder = IsOlderThan(currentPromoId);
            lastPromoId = currentPromoId;
            return wasOlder;
        }

        /// <summary>Returns whether the stored data is about an earlier week than this one.</summary>
        public bool IsOlderThan(int currentPromoId) => lastPromoId > 0 && lastPromoId < currentPromoId;

        /// <summary>Prepares the data before the newspaper opens: stores the week, and forgets what the player has seen of an earlier one.</summary>
        public void StartWeek(int promoId, int articleIndex)
        {
            if (IsOlderThan(promoId))
            {
                Reset();
                // The newspaper is about to show this article, so it needn't open again for it.
                lastArticleIndex = articleIndex;
            }
            CheckLastPromoId(promoId);
        }

        /// <summary>Forgets what the player has seen of the week. The newspaper remembers a part of it in its own data.</summary>
        public void Reset()
        {
            lastAwardIndex = lastGoldenAwardIndex = lastArticleIndex = lastPoints = -1;
            lastPromoId = 0;
            ArticlesScreen.StorageData.Data.Reset();
        }

        static T Replace<T>(ref T stored, T value)
        {
            var old = stored;
            stored = value;
            return old;
        }

        sealed class Storage : LocalStorage.LocalStorageData<CoreEventPromoBehaviour, StorageData>;
    }
}
