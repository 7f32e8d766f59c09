using Corvane.Games;
using Corvane.Gui.Events;
using Corvane.Tutorials;

namespace Corvane.Gui.Games;

/// <summary>Where shovels come from: bought, for a video, and as a gift that comes again and again.</summary>
public sealed class GoldDiggerShovelsScreen : AddEventLifeScreen, IScreenSetup<GoldDiggerEventBehavior>
{
    static readonly Lkey Header = "Shovels";

    GoldDiggerEventBehavior _promo = null!;

    public override ScreenControlMode screenControlMode => ScreenControlMode.Popup;

    public async Task Setup(GoldDiggerEventBehavior promo)
    {
        _promo = promo;
        await Setup(new Data(promo));
        Title.Localized(Header);
    }

    protected internal override Task OnOpen()
    {
        var opening = base.OnOpen();
        // Whoever has seen the video here isn't called for it again for a while.
        if (!_promo.HasVideo)
            StorageData.Data.nextTimeShowAdvNofity = default;
        else if (StorageData.Data.nextTimeShowAdvNofity.Passed)
            StorageData.Data.nextTimeShowAdvNofity = Timestamp.Now + _promo.CurrencyShopData.advNotifierHidePeriod;
        GoldDiggerEventTutorial.StartScoopTakeTutorial(_promo.Data).Forget();
        return opening;
    }

    protected override IEnumerable<LifeUIStateData> GetLifesList() =>
    [
        .. base.GetLifesList(),
        new ItemAdvertisementUIView.Data(this, _promo.CurrencyShopData),
        new LifeAccumulationUIView.Data(this, _promo, _promo.EventWithCost.EventCurrencyCost),
    ];

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        /// <summary>From then on the event's icon may call for a video again.</summary>
        public Timestamp nextTimeShowAdvNofity;

        public static StorageData Data => Storage.Player();

        sealed class Storage : LocalStorage.LocalStorageData<GoldDiggerShopScreen, StorageData>;
    }
}
