namespace Corvane.Gui.Services;

// Saves when and how often the player was asked for a review.
public sealed partial class RateUsScreen
{
    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        /// <summary>Whether the player is asked for a review again only after reaching a new level. True after an answer or several refusals.</summary>
        public bool isRateUs;

        public Timestamp lastShowTime;

        /// <summary>The number of times that the player was asked for a review since the last <see cref="Reset"/>.</summary>
        public int showIndex;

        /// <summary>Whether the player has postponed the answer, so that the question returns after a later start of the game.</summary>
        public bool IsPostponed => !isRateUs && showIndex > 0;

        public static StorageData Data => Storage.Player();

        /// <summary>Forgets earlier answers, because the player is about to be asked again.</summary>
        public void Reset() => (isRateUs, showIndex) = (false, 0);

        public void SetRateUs() => isRateUs = true;

        public void AddShowIndex() => showIndex++;

        public void SetLastShowTime() => lastShowTime = Timestamp.Now;

        public void ClearLastShowTime() => lastShowTime = Timestamp.Null;

        sealed class Storage : LocalStorage.LocalStorageData<RateUsScreen, StorageData>;
    }
}
