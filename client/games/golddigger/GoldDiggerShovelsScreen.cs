using Corvane.Games;
using Corvane.Gui.Events;
using Corvane.Tutorials;

namespace Corvane.Gui.Games;

/// <summary>Offers shovels for the digging event: for diamonds, for a rewarded video, and regularly for free.</summary>
/// <remarks>The base class creates a card for each offer, and calls shovels lives. Shovels in the ground replace the pictures on the cards.</remarks>
public sealed class GoldDiggerShovelsScreen : AddEventLifeScreen, IScreenSetup<GoldDiggerEventBehavior>
{
    static readonly Lkey Header = "Shovels";

    readonly ShovelBed _shovels = new();
    GoldDiggerEventBehavior _promo = null!;

    public GoldDiggerShovelsScreen()
    {
        // The width depends on the number of offers.
        Popup.Rect.Size = new(0, 510);
        Popup.Content.Add(_shovels.In(Anchor.Fill));
        // The shovels must be drawn behind the buttons of the offers.
        _shovels.Object.SiblingIndex = 0;
    }

    public async Task Setup(GoldDiggerEventBehavior promo)
    {
        _promo = promo;
        await Setup(new Data(promo));
        Popup.Board.Localized(Header);
        ShowShovels();
    }

    protected internal override Task OnOpen()
    {
        var opening = base.OnOpen();
        StorageData.Data.OnVideoOffered(_promo);
        GoldDiggerEventTutorial.StartScoopTakeTutorial(_promo.Data).Forget();
        return opening;
    }

    protected override IEnumerable<LifeUIStateData> GetLifesList() =>
    [
        .. base.GetLifesList(),
        new ItemAdvertisementUIView.Data(this, _promo.CurrencyShopData),
        new LifeAccumulationUIView.Data(this, _promo, _promo.EventWithCost.EventCurrencyCost),
    ];

    /// <summary>Shows the shovels of each offer behind its button, and hides the picture on its card.</summary>
    void ShowShovels()
    {
        BaseItemUIState[] offers = [.. Cards.Select(card => card.CurrentState!)];
        foreach (var offer in offers)
            offer.ShowOnlyButton();
        var shovel = _promo.Data.eventCurrencyCost.GetIconSprite();
        float cardDistance = ItemUIView.Size.X + Gap;
        float groundWidth = Popup.Rect.Size.X - 2 * WoodPanelShape.Frame;
        _shovels.Show(shovel, [.. offers.Select(offer => offer.Count)], cardDistance, groundWidth);
    }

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
