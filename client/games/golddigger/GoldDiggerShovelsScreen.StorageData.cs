using Corvane.Games;

namespace Corvane.Gui.Games;

public sealed partial class GoldDiggerShovelsScreen
{
    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        /// <summary>The time from which the event's icon may announce a rewarded video again.</summary>
        public Timestamp nextTimeShowAdvNofity;

        public static StorageData Data => Storage.Player();

        /// <summary>Hides the mark on the event's icon for a while, because the player sees here that a video is available.</summary>
        /// <remarks>If there is no video now, the next one is announced as soon as it is available.</remarks>
        public void OnVideoOffered(GoldDiggerEventBehavior promo)
        {
            if (!promo.HasVideo)
                nextTimeShowAdvNofity = default;
            else if (nextTimeShowAdvNofity.Passed)
                nextTimeShowAdvNofity = Timestamp.Now + promo.CurrencyShopData.advNotifierHidePeriod;
        }

        /// <remarks>The stored data is found by the name <see cref="GoldDiggerShopScreen"/>. With another name, players would lose it.</remarks>
        sealed class Storage : LocalStorage.LocalStorageData<GoldDiggerShopScreen, StorageData>;
    }
}
