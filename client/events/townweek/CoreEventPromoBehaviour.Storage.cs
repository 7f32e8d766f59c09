using Corvane.Gui.Events;

namespace Corvane.Events;

public sealed partial class CoreEventPromoBehaviour
{
    /// <summary>Remembers on this device what the player has already seen of the event.</summary>
    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        /// <summary>How many awards the newspaper last showed as reached, for the day's article and for the whole week. -1 before it was opened.</summary>
        public int lastAwardIndex = -1, lastGoldenAwardIndex = -1;

        public int lastArticleIndex = -1;

        /// <summary>The player's points for the day's newspaper article at the last check. Points gained since then fly to the event's icon.</summary>
        public int lastPoints = -1;

        /// <summary>The start time of the event's run that the player saw last, or 0 if there is none.</summary>
        public int lastPromoId;

        /// <summary>Whether the introductory scenario and the introductory tutorial have been shown. They aren't repeated for later runs.</summary>
        public bool cutSceneDone, introDone;

        public static StorageData Data => Storage.Player();

        /// <summary>Marks the introductory scenario as shown.</summary>
        /// <returns>True if it was already marked.</returns>
        public bool CheckCutSceneDone() => Check(ref cutSceneDone);

        /// <summary>Marks the introductory tutorial as shown.</summary>
        /// <returns>True if it was already marked.</returns>
        public bool CheckIntroDone() => Check(ref introDone);

        /// <summary>Stores the index of the day's newspaper article. Ignores an index below the stored one, as after a correction of the clock.</summary>
        /// <returns>True if a new article has started since the last call.</returns>
        public bool CheckArticleIndex(int currentIndex)
        {
            if (currentIndex <= lastArticleIndex)
                return false;
            lastArticleIndex = currentIndex;
            return true;
        }

        /// <summary>Stores the player's points for the day's newspaper article, and returns whether new points should be animated.</summary>
        /// <param name="deltaPoints">The points gained since the last call.</param>
        /// <returns>True if the player already had points for the article and has gained more.</returns>
        public bool CheckPoints(int currentPoints, out int deltaPoints)
        {
            int last = lastPoints;
            lastPoints = currentPoints;
            deltaPoints = currentPoints - last;
            return last > 0 && deltaPoints > 0;
        }

        /// <summary>Stores the current run of the event, and returns whether it replaces an earlier run.</summary>
        public bool CheckLastPromoId(int currentPromoId)
        {
            bool isOlder = IsOlderThan(currentPromoId);
            lastPromoId = currentPromoId;
            return isOlder;
        }

        public bool IsOlderThan(int currentPromoId) => lastPromoId > 0 && lastPromoId < currentPromoId;

        /// <summary>Stores which run of the event the player sees now. If it replaces an earlier run, forgets what was seen of that.</summary>
        public void StartWeek(int promoId, int articleIndex)
        {
            bool isNewWeek = CheckLastPromoId(promoId);
            if (!isNewWeek)
                return;
            Reset();
            (lastPromoId, lastArticleIndex) = (promoId, articleIndex);
        }

        /// <summary>Forgets what the player has seen of the current town week, also in the newspaper.</summary>
        public void Reset()
        {
            ArticlesScreen.StorageData.Data.Reset();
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
